import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useUpdateUserReturningSession} from '#/users/data/user/hooks';
import type {UserV1} from '#/users/data/user/types';
import {createWriteQueue} from './createWriteQueue';

/** Outlives the screens: the next one may change the same field. */
const enqueueWrite = createWriteQueue<Partial<UserV1>>();

/** Changes the signed-in player's account. The session takes the answer; a refusal is told. */
export function useSaveAccount() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const {dispatchAndWait} = useUpdateUserReturningSession();
  const {showResult} = useResultToasts();
  /** Those that wait for their turn count too. */
  const [pendingCount, setPendingCount] = useState(0);
  async function sendChanges(userData: Partial<UserV1>, success?: string) {
    if (!userId) return;
    setPendingCount(count => count + 1);
    await enqueueWrite(userData, () => showResult(dispatchAndWait({userId, userData}), success));
    setPendingCount(count => count - 1);
  }
  return {
    isSaving: pendingCount > 0,
    /** For a form, which looks the same afterwards: a toast says that it is saved. */
    save: (changes: Partial<UserV1>) =>
      sendChanges(changes, formatMessage(sharedMessages.accountSettingsUpdated)),
    /** For a list, whose moving check says it. */
    saveWithoutToast: (changes: Partial<UserV1>) => sendChanges(changes),
  };
}
