/*
 * Shows an elevated card in three forms: with text only, with a pressable area around the text,
 * and with an image above the text in that area. The pressable cards share one text element, while
 * the first card has its own, with a colored subtitle.
 */
import {ScrollView} from 'react-native';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import InsetView from '#/ui/surfaces/InsetView';
import Text from '#/ui/text/Text';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {premium} from '#/ui/theme/tokens';
import {getSampleImageUrl} from '../getSampleImageUrl';
import {Section} from '../Section';

const OVERLINE = 'Summer Cup, final';

const Win = styled(Text)`
  color: ${premium.enabled};
`;

/**
 * Elements are immutable, so both pressable cards can render this same one.
 */
const texts = (
  <InsetView>
    <TextBlock overline={OVERLINE} title="Title" subtitle={<Subtitle>Subtitle</Subtitle>} />
  </InsetView>
);
/**
 * Gives the action areas a press handler, so that they can be tried without leading anywhere.
 */
const doNothing = () => {};

export default function Cards() {
  return (
    <ScrollView>
      <Section caption="default card with TextBlock">
        <Card elevated>
          <InsetView>
            <TextBlock overline={OVERLINE} title="Title" subtitle={<Win>Win</Win>} />
          </InsetView>
        </Card>
      </Section>
      <Section caption="default card with TextBlock with interaction">
        <Card elevated>
          <CardActionArea onPress={doNothing}>{texts}</CardActionArea>
        </Card>
      </Section>
      <Section caption="default card with TextBlock and media with interaction">
        <Card elevated>
          <CardActionArea onPress={doNothing}>
            <ZelvanFastImage
              source={{uri: getSampleImageUrl('cover', 'sample')}}
              style={{height: 200}}
            />
            {texts}
          </CardActionArea>
        </Card>
      </Section>
    </ScrollView>
  );
}
