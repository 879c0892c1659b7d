/*
 * Checks which selection changes reach `tabTracker.track` and when a badge shows its count. The
 * tracked tabs read the screen name from a route context that the test provides directly, so no
 * navigator is needed.
 */
import {NavigationRouteContext} from '@react-navigation/native';
import {screen} from '@testing-library/react-native';
import {render} from '#/ui/testing/render';
import PrimaryNav from './PrimaryNav';
import PrimaryNavTracked from './PrimaryNavTracked';
import {tabTracker} from './tabTracker';

test('reports when a tab is selected and deselected', () => {
  const track = jest.fn();
  tabTracker.track = track;
  const tabs = (selected: string) => (
    <NavigationRouteContext value={{key: 'hub-1', name: 'Hub', params: undefined}}>
      {['play', 'rules', 'chat'].map(type => (
        <PrimaryNavTracked key={type} type={type} selected={type === selected}>
          {type}
        </PrimaryNavTracked>
      ))}
    </NavigationRouteContext>
  );
  render(tabs('play'));
  // `splice(0)` returns the recorded calls and also empties the list, so the assertions below see
  // only later calls. The two unselected tabs report nothing on mount.
  expect(track.mock.calls.splice(0)).toEqual([[{screen: 'Hub', tab: 'play', status: 'focused'}]]);
  screen.rerender(tabs('play'));
  expect(track).not.toHaveBeenCalled();
  screen.rerender(tabs('rules'));
  // Effects of siblings run in their render order, so "play" reports before "rules".
  expect(track.mock.calls).toEqual([
    [{screen: 'Hub', tab: 'play', status: 'blurred'}],
    [{screen: 'Hub', tab: 'rules', status: 'focused'}],
  ]);
});

test('only shows a count of 0 if the badge is beside the label', () => {
  render(
    <PrimaryNav badgeCount={0} horizontalBadge>
      Chat
    </PrimaryNav>,
  );
  expect(screen.getByText('0')).toBeTruthy();
  screen.rerender(<PrimaryNav badgeCount={0}>Chat</PrimaryNav>);
  expect(screen.queryByText('0')).toBeNull();
  screen.rerender(<PrimaryNav badgeCount={7}>Chat</PrimaryNav>);
  expect(screen.getByText('7')).toBeTruthy();
});
