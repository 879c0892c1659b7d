export interface TabView {
  /** The name of the route that contains the tab. */
  screen: string;
  tab: string;
  status: 'focused' | 'blurred';
}

interface TabTracker {
  track?: (view: TabView) => void;
}

/**
 * Reports to analytics which tabs players open. The app sets `track` at startup, because `src/ui`
 * can't import analytics.
 */
export const tabTracker: TabTracker = {};
