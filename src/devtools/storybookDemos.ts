import {lazy} from 'react';

/**
 * The demos, in the order of the index. To add one, write its screen in `demos/` and name it here:
 * the key is its route, its label and, in a browser, its address (`/devtools/Buttons`).
 */
export const storybookDemos = {
  Buttons: lazy(() => import('./demos/Buttons')),
};
