import {createContext} from 'react';

/** True until a tab is opened or preloaded. Its lists wait, so that the first tab shows sooner. */
export const IsUnvisitedTabContext = createContext(false);

/**
 * False in hidden tabs and in drawers over a page. Lists there must turn off `scrollsToTop`,
 * because a tap on the iOS status bar only works if exactly one visible list has this prop. By
 * default, all lists have it.
 */
export const IsInFrontContext = createContext(true);
