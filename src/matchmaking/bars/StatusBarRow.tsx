import type {ReactNode} from 'react';
import {Pressable, StyleSheet, View} from 'react-native';
import {BAR_HEIGHT} from '#/navigation/barHeights';
import {Icon} from '#/ui/media/Icon';
import {actionIcons} from '#/ui/media/systemIcons';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {primary, sizing, white} from '#/ui/theme/tokens';

type Props = {
  title: ReactNode;
  subtitle?: ReactNode;
  /** Called when the player presses the bar, except for presses on `control`. */
  onPress?: () => void;
  /** A button at the end of the bar. Without `control`, a pressable bar shows an arrow instead. */
  control?: ReactNode;
  icon?: ReactNode;
  color?: string;
  testID?: string;
};

/** Screens reserve a fixed height for the bar, so long or enlarged texts must shrink to fit. */
const singleLineProps = {numberOfLines: 1, adjustsFontSizeToFit: true, maxFontSizeMultiplier: 1.3};

/** The layout that all status bars share: a title and subtitle, and one action. */
export function StatusBarRow({title, subtitle, onPress, control, icon, color, testID}: Props) {
  return (
    <View
      style={[styles.row, {backgroundColor: color ?? primary.enabled(themeProps)}]}
      testID={testID}
    >
      <Pressable
        onPress={onPress}
        disabled={!onPress}
        accessibilityRole={onPress && 'button'}
        style={styles.main}
      >
        {icon}
        <View style={styles.texts}>
          <Text size="large" weight="bold" {...singleLineProps}>
            {title}
          </Text>
          {subtitle && <Text {...singleLineProps}>{subtitle}</Text>}
        </View>
        {!control && onPress && (
          <Icon source={actionIcons.icon_arrow_up} color={white.lowEmphasis(themeProps)} />
        )}
      </Pressable>
      {control && <View style={styles.control}>{control}</View>}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {height: BAR_HEIGHT, flexDirection: 'row', alignItems: 'center'},
  main: {
    flex: 1,
    alignSelf: 'stretch',
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizing(4),
    paddingHorizontal: sizing(4),
  },
  texts: {flex: 1},
  control: {paddingEnd: sizing(4)},
});
