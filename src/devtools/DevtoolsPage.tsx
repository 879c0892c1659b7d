import {NavigationContainer} from '@react-navigation/native';
import {createURL} from 'expo-linking';
import {navigationTheme} from '#/navigation/theme';
import {StorybookNavigator} from './StorybookNavigator';
import {storybookDemos} from './storybookDemos';

const ROOT = 'devtools';

const linking = {
  prefixes: [createURL('/')],
  config: {
    initialRouteName: 'Index' as const,
    screens: {
      Index: ROOT,
      ...Object.fromEntries(Object.keys(storybookDemos).map(name => [name, `${ROOT}/${name}`])),
    },
  },
};

/** Shows the component catalog as a separate page, so that developers don't have to sign in. */
export default function DevtoolsPage() {
  return (
    <NavigationContainer theme={navigationTheme} linking={linking}>
      <StorybookNavigator />
    </NavigationContainer>
  );
}
