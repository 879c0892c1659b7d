import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {Suspense} from 'react';
import {Storybook} from './Storybook';
import {storybookDemos} from './storybookDemos';

const Stack = createNativeStackNavigator();

/** The catalogue of components: an index, and a screen for each demo. */
export function StorybookNavigator() {
  return (
    <Stack.Navigator
      screenOptions={{headerShown: false}}
      screenLayout={({children}) => <Suspense fallback={null}>{children}</Suspense>}
    >
      <Stack.Screen name="Index" component={Storybook} />
      {Object.entries(storybookDemos).map(([name, component]) => (
        <Stack.Screen key={name} name={name} component={component} />
      ))}
    </Stack.Navigator>
  );
}
