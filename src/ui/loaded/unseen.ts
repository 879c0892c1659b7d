import {createContext} from 'react';

/** True in a tab that nobody has seen yet: its lists wait, so that the first tab is drawn sooner. */
export const IsUnseen = createContext(false);
