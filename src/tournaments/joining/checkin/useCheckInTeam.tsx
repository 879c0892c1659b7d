import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useCheckIn} from '#/tournaments/data/subscriptions/hooks';
import Button from '#/ui/buttons/Button';
import {attempt} from '#/ui/feedback/attempt';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {useToast} from '#/ui/feedback/useToast';
import {trackStep, useEntry} from '../useEntry';

export function useCheckInTeam(championshipId: string) {
  const {formatMessage} = useIntl();
  const {championship, subscription} = useEntry(championshipId);
  const {dispatchAndWait, isLoading} = useCheckIn();
  const outcome = useOutcome();
  const toast = useToast();

  const tellFailure = () =>
    toast.open({
      title: formatMessage(sharedMessages.somethingWentWrong),
      button: <Button onPress={toast.close}>{formatMessage(sharedMessages.dismiss)}</Button>,
    });

  /** Gives whether the team is checked in. */
  async function checkIn(): Promise<boolean> {
    const teamId = subscription?.team?.id;
    if (!teamId || !(await attempt(dispatchAndWait({championshipId, teamId}), tellFailure)))
      return false;
    trackStep(EVENTS.CHAMPIONSHIP_CHECKIN_FROM_MOBILE, championship);
    outcome.succeeded(formatMessage(sharedMessages.successfullyCheckedIn));
    return true;
  }
  return {checkIn, isLoading};
}
