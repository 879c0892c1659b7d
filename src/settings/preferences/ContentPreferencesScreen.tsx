import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {RequestStatus, useApiModule} from '#/core/legacyRequests/useApiModule';
import {useAppSelector} from '#/core/store/hooks';
import {selectFilterSensitiveContentSetting} from '#/feed/data/selectors';
import {
  changeFilterSensitiveContentSetting,
  fetchUserContentPreferences,
} from '#/feed/data/socialActions';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {SettingsItemSwitch} from '../shared/SettingsItemSwitch';
import {SettingsPage, SettingsRows} from '../shared/SettingsPage';

export function SettingsContentPreferences() {
  const {formatMessage} = useIntl();
  const {showServerError} = useResultToasts();
  const userId = useAppSelector(selectCurrentUserId);
  const stored = useAppSelector(selectFilterSensitiveContentSetting);
  const [send, status, error] = useApiModule(changeFilterSensitiveContentSetting.request);
  const [wanted, setWanted] = useState(stored);
  const isSaving = status === RequestStatus.Requesting;

  const tellRefusal = useEffectEvent(showServerError);
  useEffect(() => {
    if (error) tellRefusal(error);
  }, [error]);

  // The read at the sign-in may have failed, and "off" would then be a guess.
  const [read, readStatus, readError] = useApiModule(fetchUserContentPreferences.request);
  const isKnown = readStatus === RequestStatus.Requested && !readError;
  const ask = () => userId && read({userId});
  const askFirst = useEffectEvent(ask);
  useEffect(() => {
    if (userId) askFirst();
  }, [userId]);
  const loading = {isLoading: false, error: readError, revalidate: ask};

  const flip = (filterSensitiveContent: boolean) => {
    if (!userId) return;
    setWanted(filterSensitiveContent);
    send({userId, filterSensitiveContent});
  };
  return (
    <SettingsPage>
      <AsyncContent loading={loading} data={!readError || undefined}>
        {() => (
          <SettingsRows>
            <SettingsItemSwitch
              message="filterSensitiveContent"
              description={formatMessage(sharedMessages.filterSensitiveContentDescription)}
              value={isSaving ? wanted : stored}
              disabled={isSaving || !isKnown}
              onValueChange={flip}
            />
          </SettingsRows>
        )}
      </AsyncContent>
    </SettingsPage>
  );
}
