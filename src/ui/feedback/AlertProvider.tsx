import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {removeAlerts, selectLastAlert} from '#/core/feedback/alerts';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {isSharedMessagesKey} from '#/l10n/sharedMessages';
import {showNativeAlert} from '#/platform/nativeAlert';

/** Shows only the latest queued alert. Closing this alert removes the whole queue. */
export function AlertProvider() {
  const alert = useAppSelector(selectLastAlert);
  const {locale} = useIntl();
  const translate = useTranslateSafeMessage();
  const dispatch = useAppDispatch();

  const show = useEffectEvent(() => {
    if (!isSharedMessagesKey(alert?.intlTitle) || !isSharedMessagesKey(alert.intlMessage)) return;
    showNativeAlert({
      title: translate({id: alert.intlTitle}),
      text: translate({id: alert.intlMessage}),
      button: translate({id: 'ok'}),
      onClose: () => dispatch(removeAlerts()),
    });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: show the alert again if these change
  useEffect(() => show(), [alert, locale]);
  return null;
}
