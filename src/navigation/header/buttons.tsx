/*
 * Draws two icon buttons for a header, one that leads back and one that opens a given screen. Both
 * hand their translated label to the button as its accessibility label. The first looks at the
 * navigation state only when pressed, while the second dispatches a navigate action built from its
 * props.
 */
import {
  CommonActions,
  NavigationContainerRefContext,
  useNavigation,
} from '@react-navigation/native';
import {use} from 'react';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {MessageKey} from '#/l10n/sharedMessages';
import type {PlainRoute} from '#/navigation/routes/params';
import Button from '#/ui/buttons/Button';
import {useGoBack} from '#/ui/header/useGoBack';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';

interface LeaveProps {
  icon?: AssetImage;
  label?: MessageKey;
  /**
   * Replaces the default way back completely, so neither the container nor `leave` goes back then.
   */
  onPress?: () => void;
}

/** The way back, on the left of a header: first through the screens inside the one below it. */
export function LeaveButton({icon = appIcons.icon_back, label = 'back', onPress}: LeaveProps) {
  const translate = useTranslateSafeMessage();
  const innermost = use(NavigationContainerRefContext);
  const leave = useGoBack();
  // Without a container in the context, the condition is undefined and `leave` runs.
  const goBack = () => (innermost?.canGoBack() ? innermost.goBack() : leave());
  return (
    <Button
      color="alternative"
      icon={icon}
      isRTLAware={icon !== appIcons.icon_close}
      accessibilityLabel={translate({id: label})}
      onPress={onPress ?? goBack}
    />
  );
}

interface ScreenButtonProps {
  icon: AssetImage;
  label: MessageKey;
  /**
   * Must work without params: it gets an empty object, or no params at all inside `Modal`.
   */
  screen: PlainRoute;
  /** Opens the screen as a modal. */
  isModal?: boolean;
}

/** Opens a screen from a header. */
export function ScreenButton({icon, label, screen, isModal = false}: ScreenButtonProps) {
  const translate = useTranslateSafeMessage();
  const navigation = useNavigation();
  return (
    <Button
      variant="filled"
      color="alternative"
      icon={icon}
      accessibilityLabel={translate({id: label})}
      onPress={() =>
        navigation.dispatch(
          isModal ? CommonActions.navigate('Modal', {screen}) : CommonActions.navigate(screen, {}),
        )
      }
    />
  );
}
