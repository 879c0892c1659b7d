import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {Suspense} from 'react';
import {StackHeader} from '#/navigation/header/StackHeader';
import {Storybook} from './Storybook';
import {storybookDemos} from './storybookDemos';

const Stack = createNativeStackNavigator();

/** The component catalog, with a list of all demos and one screen for each demo. */
export function StorybookNavigator() {
  return (
    <Stack.Navigator
      screenOptions={({route}) => ({
        headerTitle: route.name,
        header: props => <StackHeader {...props} />,
      })}
      screenLayout={({children}) => <Suspense fallback={null}>{children}</Suspense>}
    >
      <Stack.Screen
        name="Index"
        component={Storybook}
        options={({navigation}) => ({
          headerTitle: 'Developer Menu',
          // Without a parent navigator, the catalog is a separate page with no screen before it.
          headerLeft: navigation.getParent() ? undefined : () => null,
        })}
      />
      {Object.entries(storybookDemos).map(([name, component]) => (
        <Stack.Screen key={name} name={name} component={component} />
      ))}
    </Stack.Navigator>
  );
}
