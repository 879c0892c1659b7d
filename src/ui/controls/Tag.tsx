import type {ReactNode} from 'react';
import {type StyleProp, View, type ViewStyle} from 'react-native';
import BadgeText from '#/ui/text/BadgeText';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import styled, {themeProps} from '#/ui/theme/styled';
import {alert, black, insetSquish, premium, space, theme, white} from '#/ui/theme/tokens';

export type TagVariant = 'base' | 'alert' | 'alt1' | 'premium';

const BACKGROUNDS = {
  base: theme.base,
  alert: alert.highEmphasis,
  alt1: theme.alt1,
  premium: premium.enabled,
};

const Pill = styled.View`
  flex-direction: row;
  align-items: center;
  align-self: flex-start;
  padding: ${insetSquish.xs};
  border-radius: 999999px;
`;
const Slot = styled.View<{$hasNextSlot: boolean}>`
  justify-content: center;
  flex-shrink: 1;
  ${({$hasNextSlot}) => ($hasNextSlot ? `padding-end: ${space.xs};` : '')}
`;

type Props = {
  variant?: TagVariant;
  startSlot?: ReactNode;
  /** Strings get a default style. Elements are rendered unchanged. */
  middleSlot?: ReactNode;
  endSlot?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

/** A small pill-shaped label, e.g. "BETA". */
export default function Tag({variant = 'base', startSlot, middleSlot, endSlot, style}: Props) {
  const background = BACKGROUNDS[variant] ?? black.highEmphasis;
  const color = (variant === 'premium' ? black : white).full(themeProps);
  const hasMiddle = Boolean(middleSlot) || middleSlot === 0;
  return (
    <View style={style}>
      <Pill style={{backgroundColor: background(themeProps)}}>
        {startSlot ? <Slot $hasNextSlot={hasMiddle}>{startSlot}</Slot> : null}
        {hasMiddle && (
          <Slot $hasNextSlot={Boolean(endSlot)}>
            {renderTextOrElement(middleSlot, text => (
              <BadgeText style={{color}}>{text}</BadgeText>
            ))}
          </Slot>
        )}
        {endSlot || null}
      </Pill>
    </View>
  );
}
