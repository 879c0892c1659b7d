/*
 * Handles leaving a team as a dialog, a request and a toast. `leaveTeam` opens the dialog with the
 * warning for the player's current role, and its button passes that role on to `removeFromTeam`,
 * which compares it with the role at the time of the press. Only after a successful request is the
 * event tracked, `hasLeftCurrentTeam` set and the toast shown.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {UserParticipationChangedEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {useLatestCallback} from '#/core/hooks/useLatestCallback';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  useRemoveSubscription,
  useRemoveSubscriptionMember,
} from '#/tournaments/data/subscriptions/hooks';
import {useJoinErrorToast} from '#/tournaments/joining/useJoinErrorToast';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {DangerButtons} from '#/ui/feedback/DangerButtons';
import {useModal} from '#/ui/feedback/useModal';
import {useToast} from '#/ui/feedback/useToast';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import {appIcons} from '#/ui/media/appIcons';
import Text from '#/ui/text/Text';
import TextBlock from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';

const ModalText = styled(Text)`
  text-align: center;
  color: ${white.highEmphasis};
`;

/** Lets players leave their team in a tournament, so that they can accept another team's invite. */
export function useLeaveCurrentTeam(championshipId: string, canAcceptInvite: boolean) {
  const {formatMessage} = useIntl();
  const modal = useModal();
  const toast = useToast();
  const {showToast} = useJoinErrorToast();
  const {userId, subscription, isLeader} = useTournamentEntry(championshipId);
  const teamRemoval = useRemoveSubscription();
  const memberRemoval = useRemoveSubscriptionMember();
  // Nothing here sets this back to false, so it lasts as long as the component stays mounted. The
  // caller uses it to offer rejoining if accepting fails later.
  const [hasLeftCurrentTeam, setHasLeftCurrentTeam] = useState(false);

  // The open dialog keeps the button it was given, so this callback has to read the values of the
  // latest render. For example, a member who is made captain in the meantime arrives with
  // `wasLeader` false and `isLeader` true, and no request is sent.
  const removeFromTeam = useLatestCallback(async (wasLeader: boolean) => {
    modal.close();
    // The invite might have expired while the dialog was open. Leaving the team is useless then. If
    // the player's role has changed, the dialog has warned of the wrong consequences.
    if (!canAcceptInvite || wasLeader !== isLeader) return;
    // The name is read before the request, so the toast can still mention the team afterwards.
    const {id: teamId, name = ''} = subscription?.team ?? {};
    if (!teamId || !userId) return;
    // A captain removes the whole team, while a member only removes themselves, so the second
    // request also needs `userId`.
    const request = isLeader
      ? teamRemoval.dispatchAndWait({championshipId, teamId})
      : memberRemoval.dispatchAndWait({championshipId, teamId, userId});
    // After a failure the player still counts as a member: nothing is tracked, and the flag stays
    // false.
    if (!(await waitForSuccess(request, showToast))) return;
    Analytics.track(
      UserParticipationChangedEvent({
        userId,
        entityId: championshipId,
        action: 'leave',
        reason: 'team swap',
      }),
    );
    setHasLeftCurrentTeam(true);
    toast.open({
      title: (
        <TextBlock
          title={formatMessage(sharedMessages.youLeftTeamX, {name})}
          subtitle={formatMessage(sharedMessages.youLeftTeamXDescription, {name})}
        />
      ),
      iconSource: appIcons.icon_info,
      showCloseButton: true,
    });
  });

  const warningMessage = isLeader
    ? sharedMessages.leavingTournamentTeamAsTheTeamCaptain
    : sharedMessages.leavingTournamentTeamAsTheTeamMember;
  const leaveTeam = () =>
    modal.open({
      title: formatMessage(sharedMessages.leaveTeam),
      content: <ModalText>{formatMessage(warningMessage)}</ModalText>,
      buttons: (
        <DangerButtons onPress={() => removeFromTeam(isLeader)}>
          {formatMessage(sharedMessages.leaveTeam)}
        </DangerButtons>
      ),
    });
  return {
    leaveTeam,
    hasLeftCurrentTeam,
    isLeaving: teamRemoval.isLoading || memberRemoval.isLoading,
  };
}
