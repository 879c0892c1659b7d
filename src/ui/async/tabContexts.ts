import {createContext} from 'react';

/**
 * True in a tab that hasn't been opened or preloaded yet. Lists in such a tab render nothing, so
 * that the first tab appears sooner.
 */
export const IsUnvisitedTabContext = createContext(false);

/**
 * False in hidden tabs and in drawers over a page. Lists there must turn off `scrollsToTop`,
 * because a tap on the iOS status bar only works if exactly one visible list has this prop. By
 * default, all lists have it.
 */
export const IsInFrontContext = createContext(true);
