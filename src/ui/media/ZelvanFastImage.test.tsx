import {screen} from '@testing-library/react-native';
import {Image} from 'expo-image';
import {Avatar} from '#/ui/avatar/Avatar';
import {render} from '#/ui/testing/render';
import {ZelvanFastImage} from './ZelvanFastImage';

test('renders nothing for the path of a local file', () => {
  const {rerender} = render(<ZelvanFastImage source={{uri: 'https://cdn.example/cover.png'}} />);
  expect(screen.toJSON()).not.toBeNull();
  rerender(<ZelvanFastImage source={{uri: ''}} />);
  expect(screen.toJSON()).not.toBeNull();
  rerender(<ZelvanFastImage source={{uri: '/data/cover.png'}} />);
  expect(screen.toJSON()).toBeNull();
});

test('keeps decoded images in memory', () => {
  const uri = 'https://cdn.example/cover.png';
  render(
    <>
      <ZelvanFastImage source={{uri}} />
      <Avatar src={uri} />
    </>,
  );
  const policies = screen.UNSAFE_getAllByType(Image).map(({props}) => props.cachePolicy);
  expect(policies).toEqual(['memory-disk', 'memory-disk']);
});
