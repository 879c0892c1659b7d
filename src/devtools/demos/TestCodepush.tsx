import {GameIcon} from '#/ui/media/GameIcon';
import Text from '#/ui/text/Text';
import {Section} from '../Section';

/** Shows whether SVG icons still render after an over-the-air update. */
export default function TestCodepushAndroid() {
  return (
    <Section caption="Update test">
      <GameIcon gameId="csgo" />
      <Text>The icon of the game csgo</Text>
    </Section>
  );
}
