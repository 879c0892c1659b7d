import {css} from 'react-native-reanimated';

const fullTurn = css.keyframes({
  from: {transform: [{rotate: '0deg'}]},
  to: {transform: [{rotate: '360deg'}]},
});

/**
 * A style that rotates an `Animated` view clockwise, once per second. It runs without JavaScript,
 * because a script for each frame would drain the battery while a player waits for a match. It also
 * runs if motion is reduced, because it shows that the app is still waiting.
 */
export const rotation = {
  animationName: fullTurn,
  animationDuration: 1000,
  animationTimingFunction: 'linear',
  animationIterationCount: 'infinite',
} as const;
