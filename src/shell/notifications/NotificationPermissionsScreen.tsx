/*
 * Asks the player about notifications and records in the store that the question was answered. The
 * stored flag also controls the screen: normally, useGoBackWhen closes it as soon as the flag is
 * set, while a forced screen ignores the flag and closes only when finishWithEvent goes back.
 * Continue finishes if the system already allows notifications. Otherwise, it opens the system
 * settings, and a forced screen waits there for another press.
 */
import {useIntl} from 'react-intl';
import {Image, ScrollView, StyleSheet, useWindowDimensions, View} from 'react-native';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import logger from '#/core/log/logger';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {links} from '#/platform/links';
import {
  selectNotificationPermissionsAsked,
  setNotificationPermissionsAsked,
} from '#/push/permissionSlice';
import {checkNotificationPermissions, tryGetDeviceToken} from '#/push/pushService';
import Button from '#/ui/buttons/Button';
import {useGoBack, useGoBackWhen} from '#/ui/header/useGoBack';
import {appIcons} from '#/ui/media/appIcons';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {themeProps} from '#/ui/theme/styled';
import {sizing, white} from '#/ui/theme/tokens';

/**
 * Each name is also the key of a message. The literal types from `as const` let the compiler check
 * the lookup in sharedMessages, and the order is the one on the screen.
 */
const NOTIFICATION_KINDS = [
  'friendsAndChatMessages',
  'acceptMatchesOnMobile',
  'tournamentsUpdates',
] as const;

/**
 * Explains the benefits of notifications and lets the player allow them. If the player has been
 * asked before, the screen closes immediately, unless `isForcedOpen` is set.
 */
export function NotificationPermissions({route}: ScreenProps<'NotificationPermissions'>) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  const dispatch = useAppDispatch();
  const hasBeenAsked = useAppSelector(selectNotificationPermissionsAsked);
  // The side of the square image: the window's width without the content's padding of sizing(4) on
  // the left and right. It follows a rotation of the device.
  const bellSize = useWindowDimensions().width - sizing(8);
  // Missing params count as not forced.
  const isForcedOpen = route.params?.isForcedOpen === true;

  // If the flag alone decided, a forced screen would close right after the trip to the settings,
  // and also whenever the player had answered earlier.
  useGoBackWhen(hasBeenAsked && !isForcedOpen);

  // Without force, the dispatch already closes the screen through useGoBackWhen, so calling goBack
  // here too would go back twice. A forced screen has to go back itself, and it tracks no event.
  const finishWithEvent = (event: string) => {
    dispatch(setNotificationPermissionsAsked());
    if (isForcedOpen) goBack();
    else mixpanelService.track(event);
  };

  const handleContinue = async () => {
    // Checked again on each press, because the player might have changed the system setting since
    // the last one.
    if (await checkNotificationPermissions()) {
      // An error means that the phone got no push token. Close the screen anyway, because the
      // player has already made a choice.
      await tryGetDeviceToken().catch(logger.warn);
      finishWithEvent(EVENTS.MOBILE_PUSH_NOTIFICATIONS_CONTINUE_PRESSED);
    } else {
      // The flag is set only after the settings have opened. If that fails, the error goes to the
      // button's catch, the flag stays as it was, and the player can try again.
      await links.openSettings();
      dispatch(setNotificationPermissionsAsked());
    }
  };

  return (
    <OptimizedSafeAreaView disableTopSafeArea style={styles.page}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.content}>
        <Image
          source={appIcons.bell}
          resizeMode="contain"
          accessible={false}
          style={[styles.bell, {width: bellSize, height: bellSize}]}
        />
        <Heading isScreenTitle size={4}>
          {formatMessage(sharedMessages.stayUpToDate)}
        </Heading>
        <Text size="large">{formatMessage(sharedMessages.neverMissAMatch)}</Text>
        <Text size="large" style={{color: white.mediumEmphasis(themeProps)}}>
          {formatMessage(sharedMessages.receiveFollowingNotifications)}
        </Text>
        {NOTIFICATION_KINDS.map(kind => (
          <View key={kind} style={styles.kind}>
            <View style={styles.dot} />
            <Text size="large" weight="bold" style={styles.text}>
              {formatMessage(sharedMessages[kind])}
            </Text>
          </View>
        ))}
        <View style={styles.buttons}>
          <Button variant="filled" onPress={() => void handleContinue().catch(logger.warn)}>
            {formatMessage(sharedMessages.continue)}
          </Button>
          <Button
            color="alternative"
            onPress={() => finishWithEvent(EVENTS.MOBILE_PUSH_NOTIFICATIONS_SKIPPED)}
          >
            {formatMessage(sharedMessages.skip)}
          </Button>
        </View>
      </ScrollView>
    </OptimizedSafeAreaView>
  );
}

/**
 * Created once when the module loads, so the colors are resolved with the imported themeProps and
 * not during rendering.
 */
const styles = StyleSheet.create({
  page: {flex: 1},
  content: {padding: sizing(4), gap: sizing(4)},
  bell: {alignSelf: 'center'},
  kind: {flexDirection: 'row', alignItems: 'center', gap: sizing(3)},
  dot: {
    width: sizing(1),
    height: sizing(1),
    borderRadius: sizing(1),
    backgroundColor: white.full(themeProps),
  },
  text: {flex: 1},
  buttons: {gap: sizing(2), marginTop: sizing(2)},
});
