import type {ComponentProps} from 'react';
import Animated from 'react-native-reanimated';
import type {ToastConfig} from '#/core/feedback/toasts';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {black, inline, inset, sizing, space, theme, white} from '#/ui/theme/tokens';

export const ToastWrapper = styled(Animated.View).attrs({pointerEvents: 'box-none'})<{
  $isFullWidth?: boolean;
}>`
  ${({$isFullWidth}) => ($isFullWidth ? 'width: 100%;' : 'align-self: center;')}
  padding: 0 ${space.s};
`;
export const Content = styled.View<{$hasButton: boolean}>`
  flex-direction: row;
  align-items: center;
  width: 100%;
  padding: ${({$hasButton}) => ($hasButton ? `${sizing(3)}px ${space.m}` : inset.m)};
  border-radius: ${sizing(1)}px;
  background-color: ${theme.alt1};
  shadow-color: ${black.full};
  shadow-offset: 0 2px;
  shadow-radius: 8px;
  shadow-opacity: 0.38;
  elevation: 16;
`;
export const IconHolder = styled.View`
  padding: ${inline.s};
`;
export const Icon = styled.Image`
  width: ${sizing(6)}px;
  height: ${sizing(6)}px;
`;
export const TitleHolder = styled.View<{$hasButton: boolean}>`
  flex: 1;
  padding: ${({$hasButton}) => ($hasButton ? inline.s : 0)};
`;

type Props = Omit<ToastConfig, 'style'> & Pick<ComponentProps<typeof ToastWrapper>, 'style'>;

/** The card of a toast. `SmartToast` adds the position and the animation. */
export default function Toast({
  title,
  icon,
  iconSource,
  iconColor = white.mediumEmphasis(themeProps),
  button,
  fullWidth,
  style,
}: Props) {
  const $hasButton = Boolean(button);
  return (
    <ToastWrapper $isFullWidth={fullWidth} style={style}>
      <Content $hasButton={$hasButton}>
        {icon ??
          (iconSource && (
            <IconHolder>
              <Icon source={iconSource} style={{tintColor: iconColor}} accessible={false} />
            </IconHolder>
          ))}
        <TitleHolder $hasButton={$hasButton}>
          {renderTextOrElement(title, text => (
            <Text size="large">{text}</Text>
          ))}
        </TitleHolder>
        {button}
      </Content>
    </ToastWrapper>
  );
}
