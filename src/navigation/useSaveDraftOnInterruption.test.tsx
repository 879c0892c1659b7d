/*
 * Checks which ways of closing a form keep its draft, by closing it in a real stack navigator
 * while the app counts as being in the background. The hook judges by the action's type and by its
 * `source`, the key of the route that sent it. The cases therefore dispatch either through the
 * container's ref, which names no source, or through the `navigation` object that a screen has
 * stored in `navigations`.
 */
import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationAction,
  NavigationContainer,
  StackActions,
  useNavigation,
} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {configureStore} from '@reduxjs/toolkit';
import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {drafts, saveDraft, saveOpenForms} from '#/core/memory/drafts';
import {appState} from '#/platform/appState';
import {useSaveDraftOnInterruption} from './useSaveDraftOnInterruption';

const Stack = createNativeStackNavigator();
const ref = createNavigationContainerRef();
const navigations: Record<string, {dispatch(action: NavigationAction): void}> = {};

function Form() {
  navigations.form = useNavigation();
  useSaveDraftOnInterruption(() => saveDraft('createTeam', {name: 'Half a word', tag: ''}));
  return null;
}
function Invitation() {
  navigations.invitation = useNavigation();
  return null;
}

/**
 * Has no source, so only its type `GO_BACK` marks it as the player's doing.
 */
const goBack = () => ref.dispatch(CommonActions.goBack());
test.each([
  ['the player goes back on a phone', 'Form', goBack, false],
  [
    'the form opens another screen in its place',
    'Form',
    () => navigations.form?.dispatch(StackActions.replace('Home')),
    false,
  ],
  ['a link opens another screen', 'Form', () => ref.dispatch(StackActions.popTo('Home')), true],
  [
    'an invitation above the form is ignored',
    'Invitation',
    () => navigations.invitation?.dispatch(StackActions.popToTop()),
    true,
  ],
])('saves a draft only after an interruption: %s', async (_, inFront, close, isSaved) => {
  const store = configureStore({reducer: {drafts}});
  const names = ['Home', 'Form', 'Invitation'];
  // Builds the stack up to the screen in front: 'Form' has index 1, so `slice(0, 2)` gives Home
  // and Form, while 'Invitation' gives all three. In that last case the source is the invitation's
  // route, which isn't on the form's own path, so the draft is kept.
  const routes = names.slice(0, names.indexOf(inFront) + 1).map(name => ({name}));
  render(
    <Provider store={store}>
      <NavigationContainer ref={ref} initialState={{routes}}>
        <Stack.Navigator>
          <Stack.Screen name="Home">{() => null}</Stack.Screen>
          <Stack.Screen name="Form" component={Form} />
          <Stack.Screen name="Invitation" component={Invitation} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  // A late response can close a form while the app is in the background. The draft that was saved
  // when the app left the foreground must then be removed.
  jest.spyOn(appState, 'current').mockReturnValue('background');
  store.dispatch(saveOpenForms());
  // The async `act` lets the navigator remove the screen and React run the hook's cleanup, which
  // does the saving, before the checks below.
  await act(async () => close());
  expect(Boolean(store.getState().drafts.kept.createTeam)).toBe(isSaved);
  // Holds because the cleanup takes the form out of the open ones before it saves them again.
  expect(store.getState().drafts.open).toEqual({});
});
