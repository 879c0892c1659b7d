import {BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {act, fireEvent, render, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {authSuccess} from '#/auth/tokens/actions';
import {setIsAppInitialized} from '#/core/device/init';
import {LocaleProvider} from '#/l10n/LocaleProvider';
import {FoundMatchOpener} from '#/matchmaking/queueBar/FoundMatchOpener';
import {userMatchesUpdated} from '#/matchmaking/userMatches/events';
import {navigate, navigationRef} from '#/shell/navigation/navigationService';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {BaseNavigator} from './BaseNavigator';
import {createAppStore} from './createAppStore';

jest.mock('./screens', () => {
  const {registerRoutes} = require('#/shell/routes/registry');
  const show = () => () => null;
  const SCREENS = {
    MatchCheckin: () => require('#/matchroom/checkin/MatchCheckinScreen').MatchCheckin,
    Matchroom: show,
    Turnstile: show,
  };
  registerRoutes(Object.keys(SCREENS));
  return {SCREENS, TAB_SCREENS: {Menu: show}};
});

const shown = () => {
  const {name, params} = navigationRef.getCurrentRoute() ?? {};
  const {matchId = ''} = (params ?? {}) as {matchId?: string};
  return `${name} ${matchId}`.trim();
};
const goBack = () => act(async () => navigationRef.goBack());

test('a found match opens once, over any screen, and again when everybody has accepted', async () => {
  const {store} = createAppStore();
  const dispatch = (action: object) => act(async () => void store.dispatch(action as never));
  const push = (id: string, state: string) =>
    dispatch({
      type: userMatchesUpdated.dataActionType,
      payload: {entity: {id, state, playing: true}},
      meta: {channel: 'private-user-me'},
    });
  render(
    <Provider store={store}>
      <LocaleProvider finishWriting={async () => {}}>
        <ThemeProvider theme={theme}>
          <FoundMatchOpener />
          <BottomSheetModalProvider>
            <BaseNavigator />
          </BottomSheetModalProvider>
        </ThemeProvider>
      </LocaleProvider>
    </Provider>,
  );

  // The match may be known before there is anything to open it on.
  await dispatch({type: 'FETCH_CURRENT_SESSION_SUCCESS', payload: {guid: 'me'}});
  await push('a', 'CHECK_IN');
  await dispatch(authSuccess({access_token: 'a'}));
  await dispatch(setIsAppInitialized(true));
  expect(shown()).toBe('MatchCheckin a');

  await goBack();
  expect(shown()).toBe('Menu');
  expect(screen.getByText('Match ready')).toBeOnTheScreen();
  await act(async () => navigate('Modal', {screen: 'Turnstile'}));
  await push('b', 'CHECK_IN');
  expect(shown()).toBe('Turnstile');
  await push('a', 'CANCELLED');
  expect(shown()).toBe('MatchCheckin b');
  await goBack();
  expect(shown()).toBe('Turnstile');

  await push('b', 'VOTING');
  expect(shown()).toBe('MatchCheckin b');
  await act(async () => fireEvent.press(screen.getByText('Go to matchroom')));
  expect(shown()).toBe('Matchroom b');
  expect(screen.queryByText('Ongoing match')).toBeNull();
  await goBack();
  expect(shown()).toBe('Menu');
  await act(async () => fireEvent.press(screen.getByText('Ongoing match')));
  expect(shown()).toBe('Matchroom b');
  screen.unmount();
  store.close();
});
