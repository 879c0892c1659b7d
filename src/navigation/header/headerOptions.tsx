import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import {SWIPE_BACK_FROM_EDGE} from '../routes/routeOptions';
import {HeaderBackButton} from './headerButtons';
import {ModalHeader, StackHeader} from './StackHeader';

type Options = NativeStackNavigationOptions;

/** The phone's own header, with the app's way back. */
export const defaultHeaderOptions: Options = {
  headerBackButtonDisplayMode: 'minimal',
  headerLeft: ({canGoBack}) => canGoBack && <HeaderBackButton />,
};

/** Of the routes of the main stack. */
export function stackScreenNavigationOptions({route}: {route: {name: string}}): Options {
  if (route.name === 'Matchroom') return {...SWIPE_BACK_FROM_EDGE, headerShown: false};
  return {...SWIPE_BACK_FROM_EDGE, header: props => <StackHeader {...props} />};
}

/** Of a screen that is closed rather than left backwards. */
export const modalScreenNavigationOptions: Options = {header: props => <ModalHeader {...props} />};
