/*
 * Starts the app by registering `InitProvider` as its root component, after the native set-up that
 * must be in place before the first render.
 */
import 'react-native-gesture-handler';
import {registerRootComponent} from 'expo';
import {LogBox} from 'react-native';
import {enableScreens} from 'react-native-screens';
import {InitProvider} from '#/app/InitProvider';
import {splashScreen} from '#/platform/splashScreen';

// Must run early, because the splash screen could otherwise hide before there is anything to show.
splashScreen.preventAutoHide();
enableScreens();
LogBox.ignoreLogs(['Setting a timer']);
registerRootComponent(InitProvider);
