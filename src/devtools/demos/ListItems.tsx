/*
 * Shows list rows with different contents in their slots, from a plain avatar with text to nested
 * badges and a button. The rows use fixed texts and share some elements, so that differences
 * between them come from the slots.
 */
import {ScrollView} from 'react-native';
import {Avatar} from '#/ui/avatar/Avatar';
import {Badge} from '#/ui/avatar/Badge';
import {StatusBadge} from '#/ui/avatar/StatusBadge';
import Button from '#/ui/buttons/Button';
import ListContent from '#/ui/surfaces/ListContent';
import Text from '#/ui/text/Text';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';

const NAME = 'quick_silver';
const PLACEHOLDER = 'Something that somebody said a while ago';

/**
 * Gives rows an `onPress` without any effect. The first row has none, which allows comparing rows
 * with and without a handler.
 */
const doNothing = () => {};

/**
 * Used alone in the third row and inside a staff badge in the fourth, to show one badge around
 * another.
 */
const streaming = (
  <StatusBadge type="streaming">
    <Avatar />
  </StatusBadge>
);
const greeting = <TextBlock title={NAME} subtitle={<Subtitle>Hey there!! 08:43 AM</Subtitle>} />;

/**
 * The last row passes its button as `rightControl`, whereas the others put what they show on the
 * right in `rightSlot`. It also shows that `middleSlot` takes a plain string as well as a
 * `TextBlock`.
 */
export default function ListItems() {
  return (
    <ScrollView>
      <ListContent
        leftSlot={<Avatar size={sizing(10)} />}
        middleSlot={
          <TextBlock
            size="small"
            title={NAME}
            subtitle={<Subtitle size="normal">{PLACEHOLDER}</Subtitle>}
          />
        }
      />
      <ListContent
        leftSlot={<Avatar size={sizing(10)} />}
        middleSlot={<TextBlock title={NAME} subtitle={<Subtitle>{PLACEHOLDER}</Subtitle>} />}
        rightSlot={<Badge />}
        onPress={doNothing}
      />
      <ListContent
        leftSlot={streaming}
        middleSlot={greeting}
        rightSlot={<Text size="small">3 Mar</Text>}
        onPress={doNothing}
      />
      <ListContent
        leftSlot={<StatusBadge type="staff">{streaming}</StatusBadge>}
        middleSlot={greeting}
        rightSlot={<Badge count={3} />}
        onPress={doNothing}
      />
      <ListContent
        leftSlot={
          <StatusBadge type="premium">
            <StatusBadge type="online">
              <Avatar size={sizing(11)} />
            </StatusBadge>
          </StatusBadge>
        }
        middleSlot="Lorem Ipsum"
        rightControl={<Button>Follow</Button>}
        onPress={doNothing}
      />
    </ScrollView>
  );
}
