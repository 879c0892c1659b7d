import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import {SWIPE_BACK_FROM_EDGE} from '../routes/routeOptions';
import {HeaderBackButton} from './headerButtons';
import {ModalHeader, StackHeader} from './StackHeader';

type Options = NativeStackNavigationOptions;

/** Options for a native header with the app's own "Back" button. */
export const defaultHeaderOptions: Options = {
  headerBackButtonDisplayMode: 'minimal',
  headerLeft: ({canGoBack}) => canGoBack && <HeaderBackButton />,
};

export function stackScreenNavigationOptions({route}: {route: {name: string}}): Options {
  if (route.name === 'Matchroom') return {...SWIPE_BACK_FROM_EDGE, headerShown: false};
  return {...SWIPE_BACK_FROM_EDGE, header: props => <StackHeader {...props} />};
}

/** Options for screens with a "Close" button instead of a "Back" button. */
export const modalScreenNavigationOptions: Options = {header: props => <ModalHeader {...props} />};
