/*
 * Checks when level, game and league badges show their own picture and when they show a fallback.
 * Fallbacks are recognized by the test ID of the level badge or by a changed source.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {View} from 'react-native';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import {render, store} from '#/ui/testing/render';
import {GameIcon} from './GameIcon';
import {gameIconAssets} from './generated/gameIconAssets';
import {League} from './League';
import {Level} from './Level';

test('shows badges only for whole levels from 0 to 10', () => {
  render(
    <View>
      {[0, '10', 11, -1, 5.5, null].map(level => (
        <Level key={level} level={level} />
      ))}
    </View>,
  );
  // Only 0 and the string `'10'` count. `null` must not be treated as level 0.
  expect(screen.getAllByTestId('levelImage')).toHaveLength(2);
});

test('each game has its own icon, and unknown game ids get the fallback', () => {
  expect(new Set(Object.values(gameIconAssets)).size).toBe(55);
  // One of the four ids finds an icon. A plain property lookup of `constructor` would also find
  // something, namely the function inherited from `Object.prototype`.
  render(
    <View>
      {['lol_EUW', 'lol_euw', 'constructor', ''].map(id => (
        <GameIcon key={id} gameId={id} fallback={<Level level={1} />} />
      ))}
    </View>,
  );
  expect(screen.getAllByTestId('levelImage')).toHaveLength(3);
});

test("replaces the fallback with the league's own badge when the network returns", () => {
  // An array, because the rendered element holds its source as a list.
  const ownBadge = [{uri: 'https://cdn.example/gold.png'}];
  render(<League league="gold" uri={ownBadge[0]?.uri} />);
  const getSource = () => screen.getByTestId('leagueImage').props.source;
  expect(getSource()).toEqual(ownBadge);
  act(() => void store.dispatch(offlineAction()));
  fireEvent(screen.getByTestId('leagueImage'), 'error', {nativeEvent: {error: 'offline'}});
  expect(getSource()).not.toEqual(ownBadge);
  act(() => void store.dispatch(onlineAction()));
  expect(getSource()).toEqual(ownBadge);
});
