import {createContext} from 'react';

/** True in a tab that nobody has seen yet: its lists wait, so that the first tab is drawn sooner. */
export const IsUnvisitedTabContext = createContext(false);

/**
 * False in a covered tab, and in a drawer over a page. A tap on an iPhone's clock scrolls up the one view
 * on the screen that has `scrollsToTop`, as all have by themselves, and none where there are two.
 */
export const IsInFrontContext = createContext(true);
