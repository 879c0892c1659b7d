import {ScrollView} from 'react-native';
import VideoEmbed from '#/embeds/video/VideoEmbed';
import {Section} from '../Section';

/** The third video doesn't exist in the sandbox, to test the error message. */
const VIDEOS = {
  "The platform's own": 'https://zelvan.test/videos/highlight',
  'Of an outside host': 'https://zelvan.test/videos/clip',
  'That nobody knows': 'https://zelvan.test/videos/unknown',
};

export default function Videos() {
  return (
    <ScrollView>
      {Object.entries(VIDEOS).map(([caption, link]) => (
        <Section key={caption} caption={caption}>
          <VideoEmbed referenceUrl={link} viewable />
        </Section>
      ))}
    </ScrollView>
  );
}
