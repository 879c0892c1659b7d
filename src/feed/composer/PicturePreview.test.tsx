import {screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import {PicturePreview} from './PicturePreview';

test('shows a picture that is stored on the device', () => {
  const uri = 'file:///storage/picked.jpg';
  render(<PicturePreview uri={uri} isUploading={false} hasFailed={false} onRemove={() => {}} />);
  expect(JSON.stringify(screen.toJSON())).toContain(uri);
});
