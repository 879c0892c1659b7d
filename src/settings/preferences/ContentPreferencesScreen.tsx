/*
 * Shows the switch that filters sensitive content, and fetches the stored preference as soon as
 * the user ID is known. The switch stays disabled until that fetch succeeds and while a change is
 * being saved. During a save it shows the player's choice, and otherwise the value in the store.
 */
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
  const storedValue = useAppSelector(selectFilterSensitiveContentSetting);
  const [savePreference, status, error] = useApiModule(changeFilterSensitiveContentSetting.request);
  // Matters only while a save is running. After a failed save the switch shows whatever the store
  // holds, so nothing has to be reset here.
  const [selectedValue, setSelectedValue] = useState(storedValue);
  const isSaving = status === RequestStatus.Requesting;

  const showSaveError = useEffectEvent(showServerError);
  // Depends on the error alone, so each new error is shown once and not again at every render.
  useEffect(() => {
    if (error) showSaveError(error);
  }, [error]);

  // The app already requests the preferences at sign-in. Fetch them again here, because the switch
  // would wrongly show "off" if the first request failed.
  const [fetchPreferences, fetchStatus, fetchError] = useApiModule(
    fetchUserContentPreferences.request,
  );
  // False before and during the fetch as well as after a failure, so the player can't change a
  // value that hasn't been loaded.
  const isKnown = fetchStatus === RequestStatus.Requested && !fetchError;
  const loadPreferences = () => userId && fetchPreferences({userId});
  const loadInitially = useEffectEvent(loadPreferences);
  useEffect(() => {
    if (userId) loadInitially();
  }, [userId]);
  // A running fetch isn't reported as loading, because `isKnown` already disables the switch. The
  // content gets `true` as its data, or undefined after an error, since the switch reads its value
  // from the store.
  const request = {isLoading: false, error: fetchError, revalidate: loadPreferences};

  const handleToggle = (filterSensitiveContent: boolean) => {
    if (!userId) return;
    // Set before the request starts, so the switch already has the new value when the status
    // becomes `Requesting`.
    setSelectedValue(filterSensitiveContent);
    savePreference({userId, filterSensitiveContent});
  };
  return (
    <SettingsPage>
      <AsyncContent request={request} data={!fetchError || undefined}>
        {() => (
          <SettingsRows>
            <SettingsItemSwitch
              message="filterSensitiveContent"
              description={formatMessage(sharedMessages.filterSensitiveContentDescription)}
              value={isSaving ? selectedValue : storedValue}
              disabled={isSaving || !isKnown}
              onValueChange={handleToggle}
            />
          </SettingsRows>
        )}
      </AsyncContent>
    </SettingsPage>
  );
}
