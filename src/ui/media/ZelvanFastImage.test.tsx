/*
 * Renders pictures and checks which URLs they accept, how they are cached and how they recover
 * from a lost connection. The recovery test drives the shared `store` offline, fires the error
 * events by hand and then goes online, in that order.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Image} from 'expo-image';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {Avatar} from '#/ui/avatar/Avatar';
import {render, store} from '#/ui/testing/render';
import {ZelvanFastImage} from './ZelvanFastImage';

const uri = 'https://cdn.example/cover.png';
/**
 * Tests read the pictures by position, so the cover must stay first and the avatar second.
 */
const renderPictures = () =>
  render(
    <>
      <ZelvanFastImage source={{uri}} />
      <Avatar src={uri} />
    </>,
  );

test("renders nothing for a URL that doesn't lead to the web", () => {
  const {rerender} = render(<ZelvanFastImage source={{uri}} />);
  expect(screen.toJSON()).not.toBeNull();
  rerender(<ZelvanFastImage source={{uri: ''}} />);
  expect(screen.toJSON()).not.toBeNull();
  // The last URL would crash iPhones.
  for (const localUri of ['/data/cover.png', 'thumbhash:http://x']) {
    rerender(<ZelvanFastImage source={{uri: localUri}} />);
    expect(screen.toJSON()).toBeNull();
  }
});

test('keeps decoded images in memory', () => {
  renderPictures();
  const policies = screen.UNSAFE_getAllByType(Image).map(({props}) => props.cachePolicy);
  expect(policies).toEqual(['memory-disk', 'memory-disk']);
});

test('loads failed pictures again when the network returns', () => {
  renderPictures();
  const getPictures = () => screen.UNSAFE_getAllByType(Image);
  act(() => void store.dispatch(offlineAction()));
  const [failedCover, failedAvatar] = getPictures();
  fireEvent(failedCover as never, 'error', {error: 'offline'});
  fireEvent(failedAvatar as never, 'error', {error: 'offline'});
  expect(getPictures()[1]?.props.source).not.toEqual({uri});

  // Going online changes the `key` of the cover, so React mounts a new `Image` although the source
  // is the same.
  act(() => void store.dispatch(onlineAction()));
  const [cover, avatar] = getPictures();
  // A picture is only loaded again if its component is replaced or its source changes.
  expect(cover).not.toBe(failedCover);
  expect(avatar?.props.source).toEqual({uri});
});
