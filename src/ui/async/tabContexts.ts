import {createContext} from 'react';

/**
 * True in a tab that hasn't been opened or preloaded yet. Lists in such a tab render nothing, so
 * that the first tab appears sooner.
 */
export const IsUnvisitedTabContext = createContext(false);

/**
 * Whether a list should set `scrollsToTop`. With this prop, the list scrolls to the top when the
 * player taps the iOS status bar. This only works if exactly one visible list has the prop, so the
 * value is false in hidden tabs and in drawers over a page.
 */
export const IsInFrontContext = createContext(true);
