/*
 * Checks when a text is spoken and what is spoken. `Announcer` only calls the hook, so each render
 * stands for one update of a screen, and the tests read the calls that reached the mocked
 * `AccessibilityInfo`. Focus and app state are faked separately, because they lead to different
 * results: a text that appears without focus is dropped, but one that appears in the background is
 * announced later.
 */
import {NavigationContext} from '@react-navigation/native';
import {act, screen} from '@testing-library/react-native';
import type {ContextType, ReactNode} from 'react';
import {AccessibilityInfo} from 'react-native';
import {appState} from '#/platform/appState';
import {Emoji} from '#/ui/emoji/Emoji';
import {render} from '#/ui/testing/render';
import TextBlock from '#/ui/text/TextBlock';
import {useScreenReaderAnnouncement} from './useScreenReaderAnnouncement';

const announce = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
/**
 * The empty `act` lets pending effects and promises finish. `splice(0)` also empties the list of
 * calls, so each check sees only the announcements since the previous one.
 */
const takeAnnouncements = async () => {
  await act(async () => {});
  return announce.mock.calls.splice(0).map(([text]) => text);
};

function Announcer({text, repeatKey}: {text: ReactNode; repeatKey?: unknown}) {
  useScreenReaderAnnouncement(text, repeatKey);
  return null;
}

test('announces a text when it appears, changes or gets a new repeatKey, but not on every render', async () => {
  render(<Announcer text="Saved" />);
  screen.rerender(<Announcer text="Saved" />);
  expect(await takeAnnouncements()).toEqual(['Saved']);
  screen.rerender(<Announcer text="Failed" />);
  // Clearing the text in between makes the next "Failed" count as new, so it is expected twice.
  screen.rerender(<Announcer text={false} />);
  screen.rerender(<Announcer text="Failed" />);
  expect(await takeAnnouncements()).toEqual(['Failed', 'Failed']);
  screen.rerender(<Announcer text="Failed" repeatKey="second" />);
  screen.rerender(<Announcer text="Failed" repeatKey="second" />);
  expect(await takeAnnouncements()).toEqual(['Failed']);
});

test('ignores texts of a screen without focus, even after the screen gets focus again', async () => {
  let isFocused = false;
  const navigation = {isFocused: () => isFocused} as ContextType<typeof NavigationContext>;
  const createScreen = (text: string) => (
    <NavigationContext value={navigation}>
      <Announcer text={text} />
    </NavigationContext>
  );
  render(createScreen('Your turn'));
  expect(await takeAnnouncements()).toEqual([]);
  // Regaining focus isn't enough: the text was already there without focus, so only the next
  // change is announced.
  isFocused = true;
  screen.rerender(createScreen('Your turn'));
  expect(await takeAnnouncements()).toEqual([]);
  screen.rerender(createScreen('Their turn'));
  expect(await takeAnnouncements()).toEqual(['Their turn']);
});

test('announces a text that appeared in the background when the app returns to the foreground', async () => {
  const current = jest.spyOn(appState, 'current').mockReturnValue('background');
  render(<Announcer text="Your turn" />);
  expect(await takeAnnouncements()).toEqual([]);
  // Restoring the spy ends the fake background state. The rerender with the same text must then
  // announce it, but only once.
  current.mockRestore();
  screen.rerender(<Announcer text="Your turn" />);
  expect(await takeAnnouncements()).toEqual(['Your turn']);
  screen.rerender(<Announcer text="Your turn" />);
  expect(await takeAnnouncements()).toEqual([]);
});

test('announces the texts in the props of an element', async () => {
  const subtitle = [
    'You are in ',
    <b key="name">Five Alive</b>,
    <Emoji key="joy" src={{}} label=":thumbs_up:" />,
  ];
  // Title and subtitle are joined with a comma. Nested elements contribute their text, and the
  // emoji its label, with `:thumbs_up:` read as "thumbs up".
  render(<Announcer text={<TextBlock title="Joined" subtitle={subtitle} />} />);
  expect(await takeAnnouncements()).toEqual(['Joined, You are in Five Alive thumbs up']);
});
