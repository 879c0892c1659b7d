import {lazy} from 'react';

/**
 * The demos, in the order of the index. To add one, write its screen in `demos/` and name it here:
 * the key is its route, its label and, in a browser, its address (`/devtools/Buttons`).
 */
export const storybookDemos = {
  Accordions: lazy(() => import('./demos/Accordions')),
  Onboarding: lazy(async () => ({default: (await import('#/intro/Onboarding')).Onboarding})),
  ActionSheet: lazy(() => import('./demos/ActionSheets')),
  Avatars: lazy(() => import('./demos/Avatars')),
  ProgressSteps: lazy(() => import('./demos/ProgressStepsDemo')),
  ProgressBar: lazy(() => import('./demos/ProgressBars')),
  Badges: lazy(() => import('./demos/Badges')),
  Buttons: lazy(() => import('./demos/Buttons')),
  Cards: lazy(() => import('./demos/Cards')),
  Chips: lazy(() => import('./demos/Chips')),
  FlagsList: lazy(() => import('./demos/FlagsList')),
  HapticFeedback: lazy(() => import('./demos/HapticFeedback')),
  ListItems: lazy(() => import('./demos/ListItems')),
  Panel: lazy(() => import('./demos/Panels')),
  Stats: lazy(() => import('./demos/Stats')),
  Select: lazy(() => import('./demos/SelectDemo')),
  SelectDropdown: lazy(() => import('./demos/SelectDropdownDemo')),
  TextInputs: lazy(() => import('./demos/TextInputs')),
  Tags: lazy(() => import('./demos/Tags')),
  Toast: lazy(() => import('./demos/Toasts')),
  Modals: lazy(() => import('./demos/Modals')),
  ResultsTable: lazy(() => import('./demos/ResultsTable')),
  RiveAnimations: lazy(() => import('./demos/RiveAnimations')),
  Controls: lazy(() => import('./demos/Controls')),
  Countdowns: lazy(() => import('./demos/Countdowns')),
  Headers: lazy(() => import('./demos/Headers')),
  Icons: lazy(() => import('./demos/Icons')),
  LoadedContent: lazy(() => import('./demos/LoadedContent')),
  Magnifier: lazy(() => import('./demos/Magnifier')),
  States: lazy(() => import('./demos/States')),
  Suggestions: lazy(() => import('./demos/Suggestions')),
  Tabs: lazy(() => import('./demos/Tabs')),
  Texts: lazy(() => import('./demos/Texts')),
  Videos: lazy(() => import('./demos/Videos')),
  LongList: lazy(() => import('./demos/LongList')),
  RichText: lazy(() => import('./demos/RichText')),
};
