/*
 * Checks in the team of the user's subscription and reports the outcome in a toast. The request is
 * handed to `waitForSuccess` together with the failure toast, and the analytics step and success
 * toast follow only when it reports success.
 */
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useCheckIn} from '#/tournaments/data/subscriptions/hooks';
import Button from '#/ui/buttons/Button';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useToast} from '#/ui/feedback/useToast';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {trackJoinStep, useTournamentEntry} from '../useTournamentEntry';

/** Returns a function that checks in the user's team and shows the result in a toast. */
export function useCheckInTeam(championshipId: string) {
  const {formatMessage} = useIntl();
  const {championship, subscription} = useTournamentEntry(championshipId);
  const {dispatchAndWait, isLoading} = useCheckIn();
  const resultToasts = useResultToasts();
  const toast = useToast();

  const showFailureToast = () =>
    toast.open({
      title: formatMessage(sharedMessages.somethingWentWrong),
      button: <Button onPress={toast.close}>{formatMessage(sharedMessages.dismiss)}</Button>,
    });

  /** Returns whether the team was checked in. */
  async function checkIn(): Promise<boolean> {
    const teamId = subscription?.team?.id;
    // Without a team there is nothing to send, so this returns false with no request and no toast.
    if (!teamId) return false;
    const request = dispatchAndWait({championshipId, teamId});
    const isCheckedIn = await waitForSuccess(request, showFailureToast);
    if (!isCheckedIn) return false;
    // Must stay after the success check, or failed attempts would be tracked as check-ins.
    trackJoinStep(EVENTS.CHAMPIONSHIP_CHECKIN_FROM_MOBILE, championship);
    resultToasts.showSuccess(formatMessage(sharedMessages.successfullyCheckedIn));
    return true;
  }
  return {checkIn, isLoading};
}
