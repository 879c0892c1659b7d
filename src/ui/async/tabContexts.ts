import {createContext} from 'react';

/**
 * True in a tab that hasn't been opened or preloaded yet. Lists in such a tab render nothing, so
 * that the first tab appears sooner.
 */
export const IsUnvisitedTabContext = createContext(false);

/**
 * Whether a list may set `scrollsToTop`, which lets a tap on the iOS status bar scroll the list to
 * the top. The tap only works if exactly one visible list has this prop, so the value is false in
 * hidden tabs and in drawers over a page.
 */
export const IsInFrontContext = createContext(true);
