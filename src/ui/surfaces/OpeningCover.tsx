import {StyleSheet, View} from 'react-native';
import {useHasJustMounted} from '#/core/hooks/useHasJustChanged';

const styles = StyleSheet.create({
  // Players can't see this color, but on Android, taps would reach the views below through a view
  // without a color.
  cover: {position: 'absolute', bottom: 0, end: 0, backgroundColor: '#00000001'},
});

/**
 * Catches all presses on a page, sheet or dialog that has just opened. Otherwise, the second tap of
 * a double tap would press a button there or close the sheet. Must come after everything that it
 * covers. Leaves the area above `top` and the area before `start` uncovered.
 */
export function OpeningCover({top = 0, start = 0}: {top?: number; start?: number}) {
  const hasJustOpened = useHasJustMounted();
  return hasJustOpened && <View style={[styles.cover, {top, start}]} />;
}
