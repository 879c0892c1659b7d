import {StyleSheet, View} from 'react-native';
import {useHasJustMounted} from '#/core/hooks/useHasJustChanged';

const styles = StyleSheet.create({
  // Players can't see this color, but on Android, taps would reach the views below through a view
  // without a color.
  cover: {...StyleSheet.absoluteFill, backgroundColor: '#00000001'},
});

/**
 * Catches all presses on a page or sheet that has just opened. Otherwise, the second tap of a double
 * tap would press a button there or close the sheet. Must be the last child. Doesn't cover the area
 * above `top`.
 */
export function OpeningCover({top = 0}: {top?: number}) {
  const hasJustOpened = useHasJustMounted();
  return hasJustOpened && <View style={[styles.cover, {top}]} />;
}
