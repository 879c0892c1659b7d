import {createBottomTabNavigator} from '@react-navigation/bottom-tabs';
import {DarkTheme, NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {Pressable, Text, View} from 'react-native';
import {logout} from '#/auth/tokens/actions';
import {selectAccessToken} from '#/auth/tokens/selectors';
import {selectIsAppInitialized} from '#/core/device/init';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {LoginScreen} from '#/intro/LoginScreen';

const Stack = createNativeStackNavigator();
const Tabs = createBottomTabNavigator();

function HomeScreen() {
  const nickname = useAppSelector(state => state.session?.nickname);
  const dispatch = useAppDispatch();
  return (
    <View style={{flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24}}>
      <Text style={{color: 'white', fontSize: 24}}>{nickname}</Text>
      <Pressable accessibilityRole="button" onPress={() => dispatch(logout())}>
        <Text style={{color: 'white'}}>Log out</Text>
      </Pressable>
    </View>
  );
}

function AppTabs() {
  return (
    <Tabs.Navigator screenOptions={{headerShown: false}}>
      <Tabs.Screen name="Home" component={HomeScreen} />
    </Tabs.Navigator>
  );
}

/** Shows the app to whoever is signed in, and the way in to everybody else. */
export function BaseNavigator() {
  const isInitialized = useAppSelector(selectIsAppInitialized);
  const isSignedIn = useAppSelector(selectAccessToken) !== undefined;
  if (!isInitialized) return null;
  return (
    <NavigationContainer theme={DarkTheme}>
      <Stack.Navigator screenOptions={{headerShown: false, animation: 'fade'}}>
        {isSignedIn ? (
          <Stack.Screen name="App" component={AppTabs} />
        ) : (
          <Stack.Screen name="Intro" component={LoginScreen} />
        )}
      </Stack.Navigator>
    </NavigationContainer>
  );
}
