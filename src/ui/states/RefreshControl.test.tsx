/*
 * Sends made-up wheel events to the desktop control and counts the `onRefresh` calls. The first
 * table row is an upward turn that refreshes, and the other rows each change one thing that
 * prevents this.
 */
import {fireEvent, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import {render} from '#/ui/testing/render';
import {RefreshControl} from './RefreshControl.web';

// The module reads `isDesktop` once while loading. Jest hoists this mock above the imports, so the
// wheel version is chosen.
jest.mock('#/platform/desktop', () => ({isDesktop: true}));

interface Turn {
  refreshing?: boolean;
  /** How far the list below the mouse is scrolled. */
  scrollTop?: number;
  deltaX?: number;
  deltaY?: number;
  ctrlKey?: boolean;
  shiftKey?: boolean;
}

function renderList(refreshing = false) {
  const onRefresh = jest.fn();
  render(
    <RefreshControl refreshing={refreshing} onRefresh={onRefresh}>
      <Text>Row</Text>
    </RefreshControl>,
  );
  const turnWheel = (turn: object) => fireEvent(screen.getByText('Row'), 'wheel', turn);
  return {onRefresh, turnWheel};
}

test.each<[name: string, Turn, refreshCount: number]>([
  ['up at the top of the list', {}, 1],
  ['down', {deltaY: 100}, 0],
  ['up in a list that is scrolled', {scrollTop: 50}, 0],
  ['by as little as a resting finger does', {deltaY: -5}, 0],
  ['sideways', {deltaX: -150}, 0],
  ['with Ctrl, which zooms the page', {ctrlKey: true}, 0],
  ['with Shift, which scrolls sideways', {shiftKey: true}, 0],
  ['while the list is being refreshed', {refreshing: true}, 0],
])('turning the wheel %s', (_name, {refreshing = false, scrollTop = 0, ...turn}, refreshCount) => {
  const {onRefresh, turnWheel} = renderList(refreshing);
  // `isAtTop` climbs from `target` to this very object, unless a `scrollTop` above 0 stops it.
  const currentTarget = {};
  const target = {scrollTop, parentElement: currentTarget};
  const turnUp = {deltaX: 0, deltaY: -100, timeStamp: 1000, target, currentTarget};
  turnWheel({...turnUp, ...turn});
  expect(onRefresh).toHaveBeenCalledTimes(refreshCount);
});

test('a slowly turned wheel refreshes the list only every two seconds', () => {
  const {onRefresh, turnWheel} = renderList();
  const target = {};
  // The event at 0 starts no turn. The one at 500 refreshes, 1000 to 2000 come too soon, and 2500
  // refreshes again, exactly 2000 ms later.
  for (let timeStamp = 0; timeStamp < 4000; timeStamp += 500)
    turnWheel({deltaX: 0, deltaY: -100, timeStamp, target, currentTarget: target});
  expect(onRefresh).toHaveBeenCalledTimes(2);
});
