import {screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import {PicturePreview} from './PicturePreview';

test('a picture that lies on the phone is shown', () => {
  const uri = 'file:///storage/picked.jpg';
  render(<PicturePreview uri={uri} isUploading={false} hasFailed={false} onRemove={() => {}} />);
  expect(JSON.stringify(screen.toJSON())).toContain(uri);
});
