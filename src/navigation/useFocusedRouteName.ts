import {useSyncExternalStore} from 'react';
import {navigationRef} from './navigationService';

const onChange = (listener: () => void) => navigationRef.addListener('state', listener);
const current = () => navigationRef.current?.getCurrentRoute()?.name;

/** The name of the one screen that the player looks at; nothing before the container is up. */
export const useFocusedRouteName = () => useSyncExternalStore(onChange, current);
