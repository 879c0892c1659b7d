import type {ComponentProps, ReactNode} from 'react';
import {View} from 'react-native';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import type Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import Divider from '#/ui/surfaces/Divider';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

const Column = styled.View`
  gap: ${space.s};
  padding: 0 ${SCREEN_PADDING}px ${space.m};
`;

/** The buttons below the head of a profile, team or hub page, followed by a divider. */
export const EntityButtons = ({children}: {children?: ReactNode}) => (
  <View>
    {children ? <Column>{children}</Column> : null}
    <Divider />
  </View>
);

type Props = Pick<
  ComponentProps<typeof Button>,
  'variant' | 'color' | 'disabled' | 'isLoading' | 'onPress' | 'testID'
> & {
  title: string;
  /**
   * Whether the data for the label is still loading. The button is then disabled and has no label.
   */
  isPlaceholder?: boolean;
};

/** One of the buttons in `EntityButtons`. */
export const EntityButton = ({
  title,
  isPlaceholder = false,
  variant = 'filled',
  disabled,
  ...button
}: Props) => (
  // Without `collapsable={false}`, Android can crash if `aria-hidden` changes as the screen closes.
  <View aria-hidden={isPlaceholder} collapsable={false}>
    <WideButton
      {...button}
      variant={isPlaceholder ? 'filled' : variant}
      disabled={isPlaceholder || disabled}
    >
      {isPlaceholder ? ' ' : title}
    </WideButton>
  </View>
);
