import {useEffect, useEffectEvent, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {RequestStatus, useApiModule} from '#/core/legacyRequests/useApiModule';
import {useAppSelector} from '#/core/store/hooks';
import {selectFilterSensitiveContentSetting} from '#/feed/data/selectors';
import {changeFilterSensitiveContentSetting} from '#/feed/data/socialActions';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {SettingsItemSwitch} from '../shared/SettingsItemSwitch';
import {Rows, SettingsPage} from '../shared/SettingsPage';

export function SettingsContentPreferences() {
  const {formatMessage} = useIntl();
  const {failed} = useOutcome();
  const userId = useAppSelector(selectCurrentUserId);
  const stored = useAppSelector(selectFilterSensitiveContentSetting);
  const [send, status, error] = useApiModule(changeFilterSensitiveContentSetting.request);
  const [wanted, setWanted] = useState(stored);
  const isSaving = status === RequestStatus.Requesting;

  const tellFailure = useEffectEvent(() =>
    failed(formatMessage(sharedMessages.somethingWentWrong)),
  );
  useEffect(() => {
    if (error) tellFailure();
  }, [error]);

  const flip = (filterSensitiveContent: boolean) => {
    if (!userId) return;
    setWanted(filterSensitiveContent);
    send({userId, filterSensitiveContent});
  };
  return (
    <SettingsPage>
      <Rows>
        <SettingsItemSwitch
          message="filterSensitiveContent"
          description={formatMessage(sharedMessages.filterSensitiveContentDescription)}
          value={isSaving ? wanted : stored}
          disabled={isSaving}
          onValueChange={flip}
        />
      </Rows>
    </SettingsPage>
  );
}
