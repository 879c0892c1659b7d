import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {type RouteSpec, trackingParams} from '#/shell/routes/routeTable';
import {IntroScreen} from './IntroScreen';

const Stack = createNativeStackNavigator();

const LOGIN: RouteSpec = {screenName: 'App Login'};

/** What a player sees who isn't signed in. */
export function IntroNavigator() {
  return (
    <Stack.Navigator screenOptions={{headerShown: false}}>
      <Stack.Screen
        name="Login"
        component={IntroScreen}
        initialParams={trackingParams('Login', LOGIN)}
      />
    </Stack.Navigator>
  );
}
