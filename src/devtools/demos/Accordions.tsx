/*
 * Shows three accordions in a scroll view, from a title alone to one with a description, an icon
 * and a long title, with a divider after each.
 */
import {ScrollView} from 'react-native';
import {appIcons} from '#/ui/media/appIcons';
import Accordion from '#/ui/states/Accordion';
import Divider from '#/ui/surfaces/Divider';
import Text from '#/ui/text/Text';

/**
 * The last accordion uses this as its title and twice in its content, so one string shows wrapping
 * in both places.
 */
const LONG_TITLE = 'Accordion with icon and extra long title that never ends';

export default function Accordions() {
  return (
    <ScrollView>
      <Accordion title="Basic accordion">
        <Text>Some content</Text>
      </Accordion>
      <Divider />
      <Accordion title="Accordion with description" description="Some description">
        <Text>Some content</Text>
      </Accordion>
      <Divider />
      <Accordion
        title={LONG_TITLE}
        description="Some description"
        leftIcon={appIcons.icon_exclamation}
      >
        <Text>{`This one shows how long content wraps. ${LONG_TITLE}. ${LONG_TITLE}.`}</Text>
      </Accordion>
      <Divider />
    </ScrollView>
  );
}
