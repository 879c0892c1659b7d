export interface TabView {
  /** The route on which the tab stands. */
  screen: string;
  tab: string;
  status: 'focused' | 'blurred';
}

interface TabTracker {
  track?: (view: TabView) => void;
}

/** Whoever records which tabs players look at, which the app plugs in when it starts. */
export const tabTracker: TabTracker = {};
