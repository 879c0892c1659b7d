/*
 * Checks which picture an avatar chooses, what a badge shows for a count, and when the
 * subscription badge appears. The tests find elements by test ID or text, and some rerender the
 * same tree to check how a component reacts to new props.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {StyleSheet} from 'react-native';
import {defaultAvatar} from '#/ui/media/systemIcons';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {Avatar} from './Avatar';
import {AvatarWithStatus} from './AvatarWithStatus';
import {Badge} from './Badge';

const WEB = {uri: 'https://cdn.example/a.png'};
const DATA = {uri: 'data:image/png;base64,AAAA'};
/**
 * The `source` prop can be one object or an array of them. Wrapping and flattening it gives the
 * first source in both cases.
 */
const getImageSource = () => [screen.getByTestId('avatar').props.source].flat()[0];

test.each([
  ['a web address', {src: WEB.uri}, WEB],
  ['a local file', {src: '/data/a.png'}, defaultAvatar],
  ['a file name that ends with "http"', {src: 'file.http'}, defaultAvatar],
  ['a missing address', {}, defaultAvatar],
  ['a picture that the user has picked', {uri: DATA.uri, src: WEB.uri}, DATA],
])('chooses the right picture for %s', (_, props, expected) => {
  render(<Avatar testID="avatar" {...props} />);
  expect(getImageSource()).toMatchObject(expected);
});

// The component stays mounted during the rerender and still remembers the first URL as failed. The
// second URL differs from it, so it is tried.
test('shows the default avatar after a loading error until the address changes', () => {
  render(<Avatar testID="avatar" src={WEB.uri} />);
  fireEvent(screen.getByTestId('avatar'), 'error', {nativeEvent: {error: 'gone'}});
  expect(getImageSource()).toMatchObject(defaultAvatar);
  screen.rerender(<Avatar testID="avatar" src="https://cdn.example/b.png" />);
  expect(getImageSource()).toMatchObject({uri: 'https://cdn.example/b.png'});
});

// A count equal to the maximum is shown as it is; the plus sign needs a higher one, e.g. 100 with
// the default maximum of 99.
test.each([
  [{count: 9, maxCount: 9}, '9'],
  [{count: 100}, '99+'],
  [{count: 24, maxCount: 20}, '20+'],
  [{count: 0, showZero: true}, '0'],
])('a badge with %j shows %s', (props, text) => {
  render(<Badge {...props} />);
  expect(screen.getByText(text)).toBeTruthy();
});

test('shows a dot without a count, and no badge for a count of 0', () => {
  render(<Badge testID="badge" />);
  const [dot] = screen.getByTestId('badge').children;
  // A child can also be a string, which has no props. In that case the value is false and the
  // match fails.
  expect(typeof dot === 'object' && StyleSheet.flatten(dot.props.style)).toMatchObject({
    width: 12,
    height: 12,
    backgroundColor: '#ff002b',
  });
  screen.rerender(
    <Badge testID="badge" count={0}>
      <Text>friends</Text>
    </Badge>,
  );
  // For a hidden zero, `Badge` returns its children without the box that carries the test ID.
  expect(screen.queryByTestId('badge')).toBeNull();
  expect(screen.getByText('friends')).toBeTruthy();
});

test('only shows the subscription badge for premium players', () => {
  render(<AvatarWithStatus presence="online" />);
  expect(screen.queryByTestId('subscriptionBadge')).toBeNull();
  screen.rerender(<AvatarWithStatus presence="online" isPremium />);
  expect(screen.getByTestId('subscriptionBadge')).toBeTruthy();
});
