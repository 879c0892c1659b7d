/*
 * Checks how closing one screen changes the whole navigation state. Each case is written as a
 * short text, parsed into an initial state, and compared with the formatted state after `goBack`
 * has run. `Form` is the screen that gets closed, wherever it lies in the stacks.
 */
import {createNavigationContainerRef, NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {act, render} from '@testing-library/react-native';
import {useGoBack} from './useGoBack';

const Root = createNativeStackNavigator();
const Inner = createNativeStackNavigator();

/**
 * `Form` stores its callback here on render, so that the test can call it from outside, even after
 * the screen is gone.
 */
let goBack: () => void;
function Form() {
  goBack = useGoBack();
  return null;
}
const Stack = () => (
  <Inner.Navigator initialRouteName="TabBar">
    {['TabBar', 'Chat', 'Team'].map(name => (
      <Inner.Screen key={name} name={name}>
        {() => null}
      </Inner.Screen>
    ))}
    <Inner.Screen name="Form" component={Form} />
  </Inner.Navigator>
);

interface Route {
  name: string;
  state?: {routes: Route[]};
}
/** Parses a navigation state from a text such as "App[TabBar Form] Modal[Chat]". */
const parseState = (text: string) => ({
  routes: text.split('] ').map((part): Route => {
    // Splitting at "] " has already removed the bracket from each part but the last, so `replace`
    // matters only there.
    const [name = '', inner = ''] = part.replace(']', '').split('[');
    return {name, state: {routes: inner.split(' ').map(screen => ({name: screen}))}};
  }),
});
const formatRoutes = (routes: Route[] = []): string =>
  routes
    .map(({name, state}) => (state ? `${name}[${formatRoutes(state.routes)}]` : name))
    .join(' ');

// A form that has neighbors in its own navigator is removed from it. In `App[TabBar] Modal[Form]
// Modal[Chat]` it has none, so its whole `Modal` goes. `App` is replaced instead of removed, which
// is why `App[Form] Modal[Chat]` gets a fresh `TabBar`.
test.each([
  ['App[TabBar Form]', 'App[TabBar]'],
  ['App[TabBar Form Chat Team]', 'App[TabBar Chat Team]'],
  ['App[TabBar Form] Modal[Chat]', 'App[TabBar] Modal[Chat]'],
  ['App[TabBar] Modal[Form Chat]', 'App[TabBar] Modal[Chat]'],
  ['App[TabBar] Modal[Form] Modal[Chat]', 'App[TabBar] Modal[Chat]'],
  ['App[Form]', 'App[TabBar]'],
  ['App[Form] Modal[Chat]', 'App[TabBar] Modal[Chat]'],
  ['Modal[Form]', 'App[TabBar]'],
])('closing the form changes %s to %s', async (before, after) => {
  const ref = createNavigationContainerRef();
  render(
    <NavigationContainer ref={ref} initialState={parseState(before)}>
      <Root.Navigator>
        <Root.Screen name="App" component={Stack} />
        <Root.Screen name="Modal" component={Stack} />
      </Root.Navigator>
    </NavigationContainer>,
  );
  const getOpenRoutes = () => formatRoutes(ref.getRootState()?.routes as Route[]);
  await act(async () => goBack());
  expect(getOpenRoutes()).toBe(after);
  // The form is already closed, so another call must not close a different screen.
  await act(async () => goBack());
  // The second call no longer finds the form's route key in the state, so it dispatches nothing.
  expect(getOpenRoutes()).toBe(after);
});
