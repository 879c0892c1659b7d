/*
 * Shows the text components in their sizes and weights, then text blocks with short and long
 * content. A line in several scripts, among them Greek, Arabic and Chinese, reveals whether the
 * fonts cover them.
 */
import {ScrollView} from 'react-native';
import BadgeText from '#/ui/text/BadgeText';
import ButtonText from '#/ui/text/ButtonText';
import Heading from '#/ui/text/Heading';
import Overline from '#/ui/text/Overline';
import Text from '#/ui/text/Text';
import TextBlock from '#/ui/text/TextBlock';
import {Section} from '../Section';

/**
 * Used as both title and subtitle of the large block, to show how the two wrap together.
 */
const LONG = 'A text that is so long that it needs more than one line on every phone there is';

/**
 * `as const` on the size lists keeps their literal types; plain arrays would widen to `number` and
 * `string`. The subtitle detail brings its own comma, as part of the sample text.
 */
export default function Texts() {
  return (
    <ScrollView>
      <Section caption="Headings">
        {([1, 2, 3, 4, 5, 6] as const).map(size => (
          <Heading key={size} size={size} numberOfLines={1}>{`Heading ${size}`}</Heading>
        ))}
      </Section>
      <Section caption="Texts">
        {(['small', 'normal', 'large'] as const).map(size => (
          <Text key={size} size={size}>
            {size}, <Text size={size} weight="bold">{`${size} and bold`}</Text>
          </Text>
        ))}
        <Overline>Overline</Overline>
        <Overline size="large">Large overline</Overline>
        <ButtonText>Button text</ButtonText>
        <BadgeText>Badge text</BadgeText>
        <Text>Привет, Γειά σου, Xin chào, مرحبا, 你好</Text>
      </Section>
      <Section caption="Blocks">
        <TextBlock
          overline="Overline"
          title="Title"
          subtitle="Subtitle"
          subtitleDetail=", detail"
        />
        <TextBlock size="large" title={LONG} subtitle={LONG} />
      </Section>
    </ScrollView>
  );
}
