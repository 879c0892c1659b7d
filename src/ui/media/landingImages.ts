/*
 * Gives each landing picture its own export; the destructuring reads all five getters, so the
 * images load together with this module.
 */
import {createLazyImages} from './assetImage';

export const {landing1, landing2, landing3, landing4, hex_wall} = createLazyImages({
  landing1: () => require('#/assets/landing/landing1.png'),
  landing2: () => require('#/assets/landing/landing2.png'),
  landing3: () => require('#/assets/landing/landing3.png'),
  landing4: () => require('#/assets/landing/landing4.png'),
  hex_wall: () => require('#/assets/landing/hex_wall.jpg'),
});
