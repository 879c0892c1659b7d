import type {ReactNode} from 'react';
import type {ImageURISource, StyleProp, ViewStyle} from 'react-native';
import Button, {type ButtonVariant} from '#/ui/buttons/Button';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import {alertIcons, objectIcons} from '#/ui/media/systemIcons';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text, {type TextSize} from '#/ui/text/Text';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {
  amber,
  borderRadii,
  emerald,
  inset,
  ruby,
  sizing,
  space,
  theme,
  white,
} from '#/ui/theme/tokens';

const VARIANTS = {
  default: {icon: alertIcons.info, color: white.full},
  success: {icon: objectIcons.icon_check, color: emerald[50]},
  warning: {icon: alertIcons.icon_warning, color: amber[50]},
  error: {icon: alertIcons.circle_cross_filled, color: ruby[50]},
};

const Box = styled.View`
  padding: ${inset.m};
  border-radius: ${borderRadii.m};
  background-color: ${theme.base};
`;
const Row = styled.View`
  flex-direction: row;
`;
const IconHolder = styled.View`
  padding-end: ${space.s};
`;
const Texts = styled(TextBlock)`
  flex: 1;
`;
const Action = styled.View<{$isBelow: boolean}>`
  align-self: ${({$isBelow}) => ($isBelow ? 'flex-start' : 'center')};
  margin-top: ${({$isBelow}) => ($isBelow ? space.m : 0)};
`;

type Props = {
  /** Strings in `title` and `subtitle` get a default style. Elements are shown unchanged. */
  title?: ReactNode;
  subtitle?: ReactNode;
  titleSize?: TextSize;
  variant?: keyof typeof VARIANTS;
  /** Replaces the variant's icon. */
  icon?: AssetImage | ImageURISource;
  hideIcon?: boolean;
  /** Whether to show the button below the texts instead of next to them. */
  compact?: boolean;
  /** Replaces the default button, which the next three props describe. */
  buttonComponent?: ReactNode;
  onActionPress?: () => void;
  buttonTitle?: string;
  buttonVariant?: ButtonVariant;
  style?: StyleProp<ViewStyle>;
  buttonHolderStyle?: StyleProp<ViewStyle>;
};

/** A notice with an icon, texts and an optional button. */
export default function Panel({
  title,
  subtitle,
  titleSize,
  variant = 'default',
  icon,
  hideIcon = false,
  compact = false,
  buttonComponent,
  onActionPress,
  buttonTitle = 'Button',
  buttonVariant,
  style,
  buttonHolderStyle,
}: Props) {
  const {icon: variantIcon, color} = VARIANTS[variant] ?? VARIANTS.default;
  const button =
    buttonComponent ??
    (onActionPress && (
      <Button variant={buttonVariant} onPress={onActionPress}>
        {buttonTitle}
      </Button>
    ));
  const action = button && (
    <Action $isBelow={compact} style={buttonHolderStyle}>
      {button}
    </Action>
  );
  return (
    <Box style={style}>
      <Row>
        {!hideIcon && (
          <IconHolder>
            <Icon source={icon ?? variantIcon} size={sizing(6)} color={color(themeProps)} />
          </IconHolder>
        )}
        <Texts
          title={renderTextOrElement(title, text => (
            <Text weight="bold" size={titleSize} style={{flexShrink: 1}}>
              {text}
            </Text>
          ))}
          subtitle={renderTextOrElement(subtitle, text => (
            <Subtitle style={{flexShrink: 1}}>{text}</Subtitle>
          ))}
        />
        {!compact && action}
      </Row>
      {compact && action}
    </Box>
  );
}
