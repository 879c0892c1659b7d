import {
  CommonActions,
  NavigationContainerRefContext,
  useIsFocused,
  useNavigation,
} from '@react-navigation/native';
import {use} from 'react';
import {useIntl} from 'react-intl';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import type {RouteWithoutParams} from '#/navigation/routes/params';
import Button from '#/ui/buttons/Button';
import {useGoBack} from '#/ui/header/useGoBack';
import {useCloseOnEscape} from '#/ui/hooks/useCloseOnEscape';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';

interface HeaderBackButtonProps {
  icon?: AssetImage;
  label?: MessageKey;
  onPress?: () => void;
}

/** The "Back" button of a header. If there is no earlier screen, the button opens the tabs. */
export function HeaderBackButton({
  icon = appIcons.icon_back,
  label = 'back',
  onPress,
}: HeaderBackButtonProps) {
  const translate = useTranslateSafeMessage();
  const container = use(NavigationContainerRefContext);
  const goBackFromScreen = useGoBack();
  const navigation = useNavigation();
  const goBack = () => (container?.canGoBack() ? container.goBack() : goBackFromScreen());
  // A check-in can open just before the player releases this button. Then close only the screen of
  // this button, and keep the check-in open.
  const handlePress = () => (navigation.isFocused() ? (onPress ?? goBack)() : goBackFromScreen());
  useCloseOnEscape(useIsFocused() && label === 'close', handlePress);
  return (
    <Button
      color="alternative"
      icon={icon}
      isRTLAware={icon !== appIcons.icon_close}
      accessibilityLabel={translate({id: label})}
      onPress={handlePress}
    />
  );
}

interface ScreenButtonProps {
  icon: AssetImage;
  label: MessageKey;
  /** Follows the label. Set this if a badge shows the same number. */
  count?: number;
  screen: RouteWithoutParams;
  /** Whether to open the screen in the `Modal` route, above all other screens. */
  isModal?: boolean;
}

export function ScreenButton({icon, label, count, screen, isModal = false}: ScreenButtonProps) {
  const {formatNumber} = useIntl();
  const name = useTranslateSafeMessage()({id: label});
  const navigation = useNavigation();
  return (
    <Button
      variant="filled"
      color="alternative"
      icon={icon}
      accessibilityLabel={count ? `${name}, ${formatNumber(count)}` : name}
      onPress={() =>
        navigation.dispatch(
          isModal ? CommonActions.navigate('Modal', {screen}) : CommonActions.navigate(screen, {}),
        )
      }
    />
  );
}
