/*
 * Shows children on the lower of two stack screens, so that a test can take the focus from them
 * and give it back. Both functions act through the shared `navigation` ref, so `CoverableScreen`
 * must be rendered first.
 */
import {
  createNavigationContainerRef,
  NavigationContainer,
  StackActions,
} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {act} from '@testing-library/react-native';
import type {ReactNode} from 'react';

const Stack = createNativeStackNavigator();
const navigation = createNavigationContainerRef();

/** Shows a view on a screen that `coverScreen` covers with another one. */
export const CoverableScreen = ({children}: {children: ReactNode}) => (
  <NavigationContainer ref={navigation}>
    <Stack.Navigator>
      <Stack.Screen name="Below">{() => children}</Stack.Screen>
      <Stack.Screen name="Above">{() => null}</Stack.Screen>
    </Stack.Navigator>
  </NavigationContainer>
);

/**
 * `act` applies the renders and effects of the focus change before the test continues.
 */
export const coverScreen = () => act(() => navigation.dispatch(StackActions.push('Above')));
export const uncoverScreen = () => act(() => navigation.dispatch(StackActions.pop()));
