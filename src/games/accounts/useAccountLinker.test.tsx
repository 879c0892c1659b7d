/*
 * Renders the linking views in the app with a stubbed API and presses Connect. The first test
 * changes the screen's focus between the press and the server's answer, then counts what was
 * opened. The second submits two invalid names and checks what the screen reader is told.
 */
import {NavigationContext, useNavigation} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {ContextType, ReactNode} from 'react';
import {AccessibilityInfo} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {links} from '#/platform/links';
import {renderInApp} from '../../../tests/renderInApp';
import {ManualRegistration} from './ManualRegistration';
import {RegisterGameButton} from './RegisterGameButton';
import {signInPage} from './signInPage';

const validations = [{regex: '^[A-Za-z]+$', error_message: {en: 'Use only letters'}}];
const games = {
  byForm: {id: 'byForm', fields: [{name: 'name', label: {en: 'Name'}, validations}]},
  bySignIn: {id: 'bySignIn', platforms: ['steam']},
};
const state = {
  session: {guid: 'me', games: {}},
  accountIntegration: {entity: {games, platforms: {}, tokenExpired: {}}, requests: {}},
} as unknown as Partial<RootState>;

/**
 * Read through a function on every call, so a test can change it after rendering, although the
 * linker keeps the navigation object of its first render.
 */
let isFocused = true;

function Screen({children}: {children: ReactNode}) {
  const navigation = {...useNavigation(), isFocused: () => isFocused};
  return (
    <NavigationContext value={navigation as ContextType<typeof NavigationContext>}>
      {children}
    </NavigationContext>
  );
}

test.each([
  ["a platform's sign-in page", () => <RegisterGameButton gameId="bySignIn" />],
  ["a game's app", () => <ManualRegistration gameId="byForm" />],
])('does not open %s if another screen has opened meanwhile', async (_, renderView) => {
  // Both ways of opening share this mock, so one count serves both views.
  const open = jest.fn(async () => undefined);
  jest.spyOn(signInPage, 'open').mockImplementation(open);
  jest.spyOn(links, 'open').mockImplementation(open);
  // Every request gets this same answer, whose `redirect` serves as the sign-in page's URL in one
  // case and the game's in the other.
  zelvanApi.setAdapter(async config => {
    const payload = {games: [], redirect: 'game://link'};
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  renderInApp(<Screen>{renderView()}</Screen>, {state});
  // Keyboards add a space after a suggested word. The pattern above doesn't allow spaces.
  for (const field of screen.queryAllByLabelText('Name')) fireEvent.changeText(field, 'Rookie ');

  // Focus is lost right after the press, before the answer arrives. The result is the running
  // total of openings, not those of this attempt.
  const connect = async (isStillFocused: boolean) => {
    isFocused = true;
    fireEvent.press(screen.getByRole('button', {name: /^Connect/}));
    isFocused = isStillFocused;
    await act(() => new Promise(resolve => setTimeout(resolve, 50)));
    return open.mock.calls.length;
  };
  // The attempts run in order on one view: the first opens nothing, and the second shows that a
  // suppressed opening doesn't block a retry. Without the focus check the totals would be 1 and 2.
  expect([await connect(false), await connect(true)]).toEqual([0, 1]);
});

test('announces the same error again after another attempt to connect', async () => {
  // Clears earlier calls, because the assertion below compares the whole call list.
  const announce = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions).mockClear();
  renderInApp(<ManualRegistration gameId="byForm" />, {state});
  fireEvent.changeText(screen.getByLabelText('Name'), '123');
  const pressConnect = () => act(async () => fireEvent.press(screen.getByText(/^Connect/)));
  await pressConnect();
  // The new value breaks the same letters-only rule, so the error text is unchanged and must still
  // be announced a second time.
  fireEvent.changeText(screen.getByLabelText('Name'), '456');
  await pressConnect();
  const texts = announce.mock.calls.map(([text]) => text);
  expect(texts).toEqual(['Name: Use only letters', 'Name: Use only letters']);
});
