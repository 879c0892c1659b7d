/*
 * Offers sharing and leaving a tournament in a sheet that the header's button opens. Visibility is
 * local state, which the button sets and `closeSheet` resets. Leaving goes through a confirmation
 * before `withdrawTeam` is called, while sharing hands a localized link to the platform and tracks
 * the result.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {selectLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {makeZelvanLink} from '#/core/webSite';
import {sharedMessages} from '#/l10n/sharedMessages';
import {shareLink} from '#/platform/share';
import {getMacroStatus} from '#/tournaments/data/championship/macroStatus';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {isOnlyTeamMember} from '#/tournaments/joining/leaving/LeaveSheet';
import {useLeaveChampionship} from '#/tournaments/joining/leaving/useLeaveChampionship';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {type FadeStyle, MoreButton} from '#/ui/header/FadingButton';
import {Action} from '#/ui/sheets/Action';
import ActionSheet from '#/ui/sheets/ActionSheet';
import {getTournamentWebPath} from './getTournamentWebPath';
import {useChampionship} from './useChampionship';

type Props = WithChampionshipId & {fadeStyle: FadeStyle};

/** Shows the header's "More" button and the sheet that it opens. */
export function TournamentActionSheet({championshipId, fadeStyle}: Props) {
  const {formatMessage} = useIntl();
  const [isVisible, setVisible] = useState(false);
  const language = useAppSelector(selectLanguage);
  const championship = useChampionship(championshipId);
  const {subscription} = useTournamentEntry(championshipId);
  const {withdrawTeam} = useLeaveChampionship(championshipId);
  const {confirm} = useAlerts();

  // Must come after the hooks, which have to run in the same order on each render. The callbacks
  // below rely on the championship being defined.
  if (!championship) return null;

  const closeSheet = () => setVisible(false);
  // Serves as the text of the action and, with a question mark, as the title of the confirmation.
  const leaveTitle = formatMessage(sharedMessages.leaveTournament);

  // Tracks the event only if the share sheet was not dismissed and an activity was reported. If
  // sharing fails, the error is logged and nothing is tracked.
  const shareTournament = () =>
    shareLink(makeZelvanLink(getTournamentWebPath(championship), language), championship.name).then(
      ({isDismissed, activity}) => {
        if (!isDismissed && activity)
          mixpanelService.track(EVENTS.CHAMPIONSHIP_SHARED_FROM_MOBILE, {
            entity_id: championshipId,
          });
      },
      logger.error,
    );

  // Closes the sheet before it asks, so that the sheet and the confirmation are not open together.
  // The warning differs for a sole team member. If the user declines, the entry stays as it is.
  async function confirmLeave() {
    closeSheet();
    const warning = formatMessage(
      isOnlyTeamMember(subscription)
        ? sharedMessages.leaveThisSoloTournamentMessage
        : sharedMessages.leaveThisTournamentMessage,
    );
    if (await confirm(`${leaveTitle}?`, warning, formatMessage(sharedMessages.leave)))
      await withdrawTeam();
  }

  // The action for leaving needs an entry and a tournament that is not finished. For example, a
  // participant of a finished tournament can still share it but not leave it.
  return (
    <>
      <MoreButton fadeStyle={fadeStyle} onPress={() => setVisible(true)} />
      <ActionSheet isVisible={isVisible} onClose={closeSheet} title={championship.name}>
        <Action text={formatMessage(sharedMessages.shareTournament)} onPress={shareTournament} />
        {/* In easy-join tournaments, players leave through the team panel instead. */}
        {subscription &&
          championship.registrationMode !== 'EASY_JOIN' &&
          getMacroStatus(championship.status) !== 'finished' && (
            <Action text={leaveTitle} onPress={confirmLeave} />
          )}
        <Action variant="button" text={formatMessage(sharedMessages.close)} onPress={closeSheet} />
      </ActionSheet>
    </>
  );
}
