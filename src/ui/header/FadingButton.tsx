import type {ComponentProps} from 'react';
import {useIntl} from 'react-intl';
import {Platform, StyleSheet, View} from 'react-native';
import type Animated from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';

export type FadeStyle = ComponentProps<typeof Animated.View>['style'];

type Props = {
  icon: AssetImage;
  label: string;
  /** The style that `EntityHeader` passes to its slots. */
  fadeStyle: FadeStyle;
  onPress: () => void;
  isRTLAware?: boolean;
  testID?: string;
};

/** In browsers, the Tab key must only reach the plain button, because the copy can be invisible. */
const copyFocusProps = Platform.select({web: {focusable: false}, default: {}});

/**
 * Draws a button twice in the same place. The filled copy is easy to see on a cover image. As the
 * page scrolls, the copy fades out and leaves the plain button.
 */
export function FadingButton({label, fadeStyle, testID, ...props}: Props) {
  const buttonProps = {...props, accessibilityLabel: label, color: 'alternative'} as const;
  return (
    <View testID={testID}>
      <Button {...buttonProps} />
      {/* The copy must not be inert, because it would hide how the plain button reacts to a press.
          When the copy has faded out, `box-none` lets clicks reach the plain button. */}
      <View aria-hidden pointerEvents="box-none" style={StyleSheet.absoluteFill}>
        <Button {...buttonProps} {...copyFocusProps} variant="filled" style={fadeStyle} />
      </View>
    </View>
  );
}

export function MoreButton(props: Pick<Props, 'fadeStyle' | 'onPress' | 'testID'>) {
  const {formatMessage} = useIntl();
  return (
    <FadingButton {...props} icon={appIcons.icon_more} label={formatMessage(sharedMessages.more)} />
  );
}
