import {Platform} from 'react-native';

/** Hides the browser's focus ring, because the box around the text field shows the focus. */
export const noFocusRing = Platform.select({web: 'outline-style: none;', default: ''});
