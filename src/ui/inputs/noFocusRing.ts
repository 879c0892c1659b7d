import {Platform} from 'react-native';

/** Browsers ring the field inside; the box around it shows the focus already. */
export const noFocusRing = Platform.select({web: 'outline-style: none;', default: ''});
