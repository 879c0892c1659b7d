import type {ComponentProps} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet, View} from 'react-native';
import type Animated from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';

export type FadeStyle = ComponentProps<typeof Animated.View>['style'];

type Props = {
  icon: AssetImage;
  label: string;
  /** What the entity header gives its slots. */
  fadeStyle: FadeStyle;
  onPress: () => void;
  isRTLAware?: boolean;
  testID?: string;
};

/** Twice in one place: filled over the cover, and plain below it for when that one has faded. */
export function FadingButton({label, fadeStyle, testID, ...props}: Props) {
  const button = {...props, accessibilityLabel: label, color: 'alternative'} as const;
  return (
    <View>
      <Button {...button} />
      <View aria-hidden style={StyleSheet.absoluteFill}>
        <Button {...button} testID={testID} variant="filled" style={fadeStyle} />
      </View>
    </View>
  );
}

/** Opens what else can be done with the entity. */
export function MoreButton(props: Pick<Props, 'fadeStyle' | 'onPress' | 'testID'>) {
  const {formatMessage} = useIntl();
  return (
    <FadingButton {...props} icon={appIcons.icon_more} label={formatMessage(sharedMessages.more)} />
  );
}
