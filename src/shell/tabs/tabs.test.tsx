/*
 * Mounts the tab navigator in a real navigation container and checks how hidden tabs behave: they
 * are mounted from the start, but their lists and web pictures wait, and an error in one leaves
 * the others usable. The tests tell visible from mounted content by querying with and without
 * hidden elements.
 */
import {NavigationContainer, useNavigation} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Image} from 'expo-image';
import {useEffect} from 'react';
import {Text} from 'react-native';
import logger from '#/core/log/logger';
import {AsyncList} from '#/ui/async/AsyncList';
import {Avatar} from '#/ui/avatar/Avatar';
import {defaultAvatar} from '#/ui/media/systemIcons';
import {ZelvanFastImage} from '#/ui/media/ZelvanFastImage';
import {render} from '#/ui/testing/render';
import createTabNavigator from './NolvaTabNavigator';

const Tabs = createTabNavigator<Record<string, undefined>>();
/**
 * Shared by all screens that `makeScreen` creates and not reset between tests. The first test
 * compares its exact content, so it has to run before other tests that press the tabs of such
 * screens.
 */
const pressed: string[] = [];

/**
 * Each call returns a new component type. Call it outside of components that render again, or
 * React would remount the screen.
 */
function makeScreen(name: string) {
  return function Screen() {
    const navigation = useNavigation();
    // `addListener` returns the function that unsubscribes, and the effect returns it as its
    // cleanup.
    useEffect(
      () => navigation.addListener('tabPress' as never, () => pressed.push(name)),
      [navigation],
    );
    return <Text>{name}</Text>;
  };
}

const SCREENS = ['Feed', 'Games', 'Menu'].map(name => [name, makeScreen(name)] as const);

test('mounts all tabs, shows only one, and emits an event when a tab is pressed', () => {
  render(
    <NavigationContainer>
      <Tabs.Navigator initialRouteName="Games">
        {SCREENS.map(([name, component]) => (
          <Tabs.Screen key={name} name={name} component={component} />
        ))}
      </Tabs.Navigator>
    </NavigationContainer>,
  );
  const all = {includeHiddenElements: true};
  // Lists the screens that a user can see, because this query leaves out hidden elements by
  // default.
  const seen = () => SCREENS.flatMap(([name]) => (screen.queryByText(name) ? name : []));
  expect(SCREENS.map(([name]) => screen.queryByText(name, all) !== null)).toEqual([
    true,
    true,
    true,
  ]);
  expect(seen()).toEqual(['Games']);

  fireEvent.press(screen.getByRole('tab', {name: 'Menu'}));
  expect(seen()).toEqual(['Menu']);
  // Pressing the tab that is already focused changes nothing on the screen, but must still emit
  // the event. That is why "Menu" is recorded twice.
  fireEvent.press(screen.getByTestId('Menu-navItem'));
  expect(seen()).toEqual(['Menu']);
  expect(pressed).toEqual(['Menu', 'Menu']);
  expect(screen.getByRole('tab', {selected: true})).toHaveProp('testID', 'Menu-navItem');
});

test('delays the lists of tabs that have not been opened', () => {
  // Fake timers hold back the delayed lists, so the test can look at the state before and after
  // the delay.
  jest.useFakeTimers();
  // The list has no data, so it draws its empty state. Finding the name therefore proves that the
  // list was drawn.
  const createEmptyList = (name: string) => () => (
    <AsyncList
      request={{isLoading: false, revalidate: () => undefined}}
      data={[]}
      empty={{title: name}}
      keyExtractor={String}
      renderItem={null}
    />
  );
  render(
    <NavigationContainer>
      <Tabs.Navigator initialRouteName="Games">
        {['Feed', 'Games', 'Friends'].map(name => (
          <Tabs.Screen key={name} name={name} component={createEmptyList(name)} />
        ))}
      </Tabs.Navigator>
    </NavigationContainer>,
  );
  const drawn = () =>
    ['Feed', 'Games', 'Friends'].filter(name =>
      screen.queryByText(name, {includeHiddenElements: true}),
    );
  expect(drawn()).toEqual(['Games']);
  // Opening a tab draws its list at once, without waiting for the timer. "Feed" was never opened
  // and appears only after the pending timers have run.
  fireEvent.press(screen.getByRole('tab', {name: 'Friends'}));
  expect(drawn()).toEqual(['Games', 'Friends']);
  act(() => jest.runOnlyPendingTimers());
  expect(drawn()).toEqual(['Feed', 'Games', 'Friends']);
  // On iOS, a tap on the status bar scrolls a list to the top. Only the visible list may react.
  const lists = screen.UNSAFE_getAllByType('RCTScrollView' as never);
  // The lists come in the order of the tabs, and "Friends" is the open one.
  expect(lists.map(({props}) => props.scrollsToTop)).toEqual([false, false, true]);
  jest.useRealTimers();
});

test('loads pictures from the web only after their tab was opened', () => {
  const uri = 'https://cdn.example/cover.png';
  const Pictures = () => (
    <>
      <ZelvanFastImage source={{uri}} />
      <Avatar src={uri} />
      <ZelvanFastImage source={defaultAvatar} />
      <Avatar />
    </>
  );
  render(
    <NavigationContainer>
      <Tabs.Navigator initialRouteName="Menu">
        <Tabs.Screen name="Feed" component={Pictures} />
        <Tabs.Screen name="Menu" component={makeScreen('Menu')} />
      </Tabs.Navigator>
    </NavigationContainer>,
  );
  const getSources = () => screen.UNSAFE_getAllByType(Image).map(({props}) => props.source);
  // Until "Feed" is opened, the two web pictures have no source, while the two default avatars
  // already have theirs.
  expect(getSources()).toEqual([null, null, defaultAvatar, defaultAvatar]);
  // The second round leaves "Feed" again and checks that its pictures keep their sources.
  for (const name of ['Feed', 'Menu']) {
    fireEvent.press(screen.getByRole('tab', {name}));
    expect(getSources()).toEqual([{uri}, {uri}, defaultAvatar, defaultAvatar]);
  }
});

test('keeps the other tabs working when one fails, and offers a retry', () => {
  // The error below is expected, so both outputs are silenced.
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(logger, 'error').mockReturnValue();
  // Read on every render, so the component recovers as soon as it renders again after the flag has
  // changed.
  let isBroken = true;
  function Broken() {
    if (isBroken) throw new Error('broken');
    return <Text>Mended</Text>;
  }
  render(
    <NavigationContainer>
      <Tabs.Navigator initialRouteName="Menu">
        <Tabs.Screen name="Feed" component={Broken} />
        <Tabs.Screen name="Menu" component={makeScreen('Menu')} />
      </Tabs.Navigator>
    </NavigationContainer>,
  );
  // The broken tab is mounted together with this one, so its error has already happened here.
  expect(screen.getByText('Menu')).toBeTruthy();
  fireEvent.press(screen.getByRole('tab', {name: 'Feed'}));
  // Must change before the press, because the retry renders the component again and would
  // otherwise fail again.
  isBroken = false;
  fireEvent.press(screen.getByRole('button', {name: 'Retry'}));
  expect(screen.getByText('Mended')).toBeTruthy();
});
