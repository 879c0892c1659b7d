import {NavigationContext} from '@react-navigation/native';
import {act, screen} from '@testing-library/react-native';
import type {ContextType, ReactNode} from 'react';
import {AccessibilityInfo} from 'react-native';
import {appState} from '#/platform/appState';
import {Emoji} from '#/ui/emoji/Emoji';
import {render} from '#/ui/testing/render';
import TextBlock from '#/ui/text/TextBlock';
import {useScreenReaderAnnouncement} from './useScreenReaderAnnouncement';

const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
const said = async () => {
  await act(async () => {});
  return say.mock.calls.splice(0).map(([text]) => text);
};

function Speaker({text, occasion}: {text: ReactNode; occasion?: unknown}) {
  useScreenReaderAnnouncement(text, occasion);
  return null;
}

test('announces a text when it appears, changes or gets a new repeatKey, but not on every render', async () => {
  render(<Speaker text="Saved" />);
  screen.rerender(<Speaker text="Saved" />);
  expect(await said()).toEqual(['Saved']);
  screen.rerender(<Speaker text="Failed" />);
  screen.rerender(<Speaker text={false} />);
  screen.rerender(<Speaker text="Failed" />);
  expect(await said()).toEqual(['Failed', 'Failed']);
  screen.rerender(<Speaker text="Failed" occasion="second" />);
  screen.rerender(<Speaker text="Failed" occasion="second" />);
  expect(await said()).toEqual(['Failed']);
});

test('ignores texts of a screen without focus, even after the screen gets focus again', async () => {
  let isFocused = false;
  const navigation = {isFocused: () => isFocused} as ContextType<typeof NavigationContext>;
  const draw = (text: string) => (
    <NavigationContext value={navigation}>
      <Speaker text={text} />
    </NavigationContext>
  );
  render(draw('Your turn'));
  expect(await said()).toEqual([]);
  isFocused = true;
  screen.rerender(draw('Your turn'));
  expect(await said()).toEqual([]);
  screen.rerender(draw('Their turn'));
  expect(await said()).toEqual(['Their turn']);
});

test('announces a text that appeared in the background when the app returns to the foreground', async () => {
  const current = jest.spyOn(appState, 'current').mockReturnValue('background');
  render(<Speaker text="Your turn" />);
  expect(await said()).toEqual([]);
  current.mockRestore();
  screen.rerender(<Speaker text="Your turn" />);
  expect(await said()).toEqual(['Your turn']);
  screen.rerender(<Speaker text="Your turn" />);
  expect(await said()).toEqual([]);
});

test('announces the texts in the props of an element', async () => {
  const subtitle = [
    'You are in ',
    <b key="name">Five Alive</b>,
    <Emoji key="joy" src={{}} label=":thumbs_up:" />,
  ];
  render(<Speaker text={<TextBlock title="Joined" subtitle={subtitle} />} />);
  expect(await said()).toEqual(['Joined, You are in Five Alive thumbs up']);
});
