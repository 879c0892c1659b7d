import type {ReactNode} from 'react';
import type {GestureResponderEvent} from 'react-native';
import type {ButtonColor} from '#/ui/buttons/buttonColors';
import {WideButton} from '#/ui/buttons/WideButton';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import {useTitleCaseStyle} from '#/ui/text/useTitleCaseStyle';
import styled, {themeProps} from '#/ui/theme/styled';
import {inset, sizing, space, white} from '#/ui/theme/tokens';

const Box = styled.View`
  padding: ${space.s} ${space.m} 0;
`;
const Touch = styled.TouchableOpacity`
  padding: ${space.m} ${space.m} 0;
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  padding: ${inset.s};
`;
const IconHolder = styled.View`
  margin-end: ${sizing(2)}px;
  padding-end: ${space.s};
`;
const Texts = styled(TextBlock)`
  flex-shrink: 1;
`;

type Props = {
  text?: string;
  /** Keeps the capitals of `text`, so that a name in it is spelled as its owner wrote it. */
  hasName?: boolean;
  variant?: 'text' | 'button';
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
  /** The `button` variant ignores `icon`, `subtitle` and `color`. */
  icon?: AssetImage;
  subtitle?: string;
  /** Color of the texts and the icon. */
  color?: string;
  buttonColor?: ButtonColor;
  /** Replaces the texts and the icon. Such an action can't be pressed. */
  children?: ReactNode;
  testID?: string;
};

/** An action in an `ActionSheet`, shown as a row or as a button. */
export function Action({
  text,
  hasName = false,
  variant = 'text',
  onPress,
  disabled,
  icon,
  subtitle,
  color,
  buttonColor = 'hint',
  children,
  testID,
}: Props) {
  const titleCase = useTitleCaseStyle();
  if (children) {
    return (
      <Box testID={testID}>
        <Row>{children}</Row>
      </Box>
    );
  }
  if (variant === 'button') {
    return (
      <Box testID={testID}>
        <WideButton color={buttonColor} disabled={disabled} onPress={onPress}>
          {text}
        </WideButton>
      </Box>
    );
  }
  if (variant !== 'text') return null;
  const textColor = disabled ? white.disabled(themeProps) : color;
  const colored = textColor ? {color: textColor} : undefined;
  return (
    <Touch accessibilityRole="button" disabled={disabled} onPress={onPress} testID={testID}>
      <Row>
        {icon && (
          <IconHolder>
            <Icon source={icon} size={sizing(6)} color={textColor ?? white.full(themeProps)} />
          </IconHolder>
        )}
        <Texts
          title={
            <Text size="large" style={[!hasName && titleCase, colored]}>
              {text}
            </Text>
          }
          subtitle={subtitle && <Subtitle style={colored}>{subtitle}</Subtitle>}
        />
      </Row>
    </Touch>
  );
}
