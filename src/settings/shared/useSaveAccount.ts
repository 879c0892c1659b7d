import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useUpdateUserReturningSession} from '#/users/data/user/hooks';
import type {UserV1} from '#/users/data/user/types';
import {createWriteQueue} from './createWriteQueue';

/** All screens share this queue, because several screens can change the same field. */
const enqueueWrite = createWriteQueue<Partial<UserV1>>();

/** Saves changes to the player's account and updates the store. Shows errors in a toast. */
export function useSaveAccount() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const {dispatchAndWait} = useUpdateUserReturningSession();
  const {showResult, showConfirmation} = useResultToasts();
  /** The number of writes that are queued or in flight. */
  const [pendingCount, setPendingCount] = useState(0);
  async function sendChanges(userData: Partial<UserV1>, successMessage?: string) {
    if (!userId) return;
    setPendingCount(count => count + 1);
    await enqueueWrite(userData, async () => {
      const isSaved = await showResult(dispatchAndWait({userId, userData}));
      if (isSaved && successMessage) showConfirmation(successMessage);
    });
    setPendingCount(count => count - 1);
  }
  return {
    isSaving: pendingCount > 0,
    /** For forms. Shows a toast, because the form looks the same after saving. */
    save: (changes: Partial<UserV1>) =>
      sendChanges(changes, formatMessage(sharedMessages.accountSettingsUpdated)),
    /** For lists, where the moving check mark already shows that the change was saved. */
    saveWithoutToast: (changes: Partial<UserV1>) => sendChanges(changes),
  };
}
