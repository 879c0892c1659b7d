import {GameIcon} from '#/ui/media/GameIcon';
import Text from '#/ui/text/Text';
import {Section} from '../Section';

/** Shows whether drawings still render after an update over the air. */
export default function TestCodepushAndroid() {
  return (
    <Section caption="Update test">
      <GameIcon gameId="csgo" />
      <Text>The icon of the game csgo</Text>
    </Section>
  );
}
