import {useWindowDimensions} from 'react-native';

/** How much larger than usual the system draws texts; for boxes whose height is set in px. */
export const useFontScale = () => Math.max(1, useWindowDimensions().fontScale);
