import {screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import {ZelvanFastImage} from './ZelvanFastImage';

test('only pictures of the app and of the web take space', () => {
  const {rerender} = render(<ZelvanFastImage source={{uri: 'https://cdn.example/cover.png'}} />);
  expect(screen.toJSON()).not.toBeNull();
  rerender(<ZelvanFastImage source={{uri: ''}} />);
  expect(screen.toJSON()).not.toBeNull();
  rerender(<ZelvanFastImage source={{uri: '/data/cover.png'}} />);
  expect(screen.toJSON()).toBeNull();
});
