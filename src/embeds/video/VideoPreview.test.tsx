/*
 * Tests when VideoPreview stops its player, using real navigators because the result depends on
 * the focused route. `Feed` hands its state setters to the test through module variables, so the
 * test can scroll the row and toggle full screen. The steps build on each other: each one starts
 * with the playback state that the previous one left.
 */
import {NavigationContainer, StackActions, useIsFocused} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {useState} from 'react';
import {View} from 'react-native';
import {navigationRef, openModal} from '#/navigation/navigationService';
import {render} from '#/ui/testing/render';
import {VideoPreview} from './VideoPreview';

const Stack = createNativeStackNavigator();
const Inner = createNativeStackNavigator();
/**
 * Nested like this, the focused route can be "Modal" or "AndroidVideoModal", the two names that
 * VideoPreview accepts as full screen.
 */
const Modal = () => (
  <Inner.Navigator>
    <Inner.Screen name="AndroidVideoModal">{() => null}</Inner.Screen>
  </Inner.Navigator>
);

let scroll: (isInView: boolean) => void;
/**
 * Set when the player renders, so it can be called only after the first `play()`.
 */
let fillScreen: (isOn: boolean) => void;
function Feed() {
  const [isInView, setIsInView] = useState(true);
  scroll = setIsInView;
  return (
    <VideoPreview poster="https://cdn.test/1.jpg" viewable={useIsFocused() && isInView}>
      {(_stop, onFullScreen) => {
        fillScreen = onFullScreen;
        return <View testID="player" />;
      }}
    </VideoPreview>
  );
}

test('keeps playing in full screen, but stops when its row is covered or scrolled away', () => {
  render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        <Stack.Screen name="Feed" component={Feed} />
        <Stack.Screen name="Modal" component={Modal} />
        <Stack.Screen name="Team">{() => null}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const goBack = () => act(() => navigationRef.goBack());
  // Hidden elements are included so that a player under another screen is still found. A missing
  // player has then really been unmounted.
  const isPlaying = () => Boolean(screen.queryByTestId('player', {includeHiddenElements: true}));
  const play = () => fireEvent.press(screen.getByLabelText('Play'));

  play();
  act(() => openModal('Modal', 'AndroidVideoModal'));
  goBack();
  expect(isPlaying()).toBe(true);
  // Rotating the phone during full screen moves the row out of view.
  act(() => fillScreen(true));
  // Full screen is on, so losing the row doesn't stop playback. The same call further down does
  // stop it, because full screen has ended by then.
  act(() => scroll(false));
  act(() => fillScreen(false));
  act(() => scroll(true));
  expect(isPlaying()).toBe(true);
  act(() => scroll(false));
  expect(isPlaying()).toBe(false);

  // Scrolling back shows only the poster, so the video must be started again.
  act(() => scroll(true));
  play();
  // Here the lost focus stops the video, as "Team" isn't a full-screen route.
  act(() => navigationRef.dispatch(StackActions.push('Team')));
  expect(isPlaying()).toBe(false);
});
