import {createContext} from 'react';

/**
 * Whether lists can render. False in an unopened tab during the first seconds, so that the first
 * tab appears sooner.
 */
export const CanRenderListsContext = createContext(true);

/**
 * Whether pictures from the web can load. False in a tab that the player hasn't opened yet, because
 * on a slow connection, its pictures would delay those that the player is looking at.
 */
export const CanLoadPicturesContext = createContext(true);

/**
 * Whether a list should set `scrollsToTop`. With this prop, the list scrolls to the top when the
 * player taps the iOS status bar. This only works if exactly one visible list has the prop, so the
 * value is false in hidden tabs and in drawers over a page.
 */
export const IsInFrontContext = createContext(true);
