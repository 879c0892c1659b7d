import type {NativeStackNavigationOptions} from '@react-navigation/native-stack';
import {leftFromEdge} from '../routes/routeOptions';
import {LeaveButton} from './buttons';
import {ModalHeader, StackHeader} from './StackHeader';

type Options = NativeStackNavigationOptions;

/** The phone's own header, with the app's way back. */
export const defaultHeaderOptions: Options = {
  headerBackButtonDisplayMode: 'minimal',
  headerLeft: ({canGoBack}) => canGoBack && <LeaveButton />,
};

/** Of the routes of the main stack. */
export function stackScreenNavigationOptions({route}: {route: {name: string}}): Options {
  if (route.name === 'Matchroom') return {...leftFromEdge, headerShown: false};
  return {...leftFromEdge, header: props => <StackHeader {...props} />};
}

/** Of a screen that is closed rather than left backwards. */
export const modalScreenNavigationOptions: Options = {header: props => <ModalHeader {...props} />};
