/*
 * Lets a player leave their tournament team through a confirmation dialog. The dialog's button
 * passes the role that it warned about to `leave`, which either asks again because the role has
 * changed, or closes the dialog and sends the request for that role. Success is tracked and stored
 * in `hasLeftCurrentTeam` before the toast opens, and a failure leaves that flag as it was.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {UserParticipationChangedEvent} from '#/analytics/events/actions';
import {Analytics} from '#/analytics/tracker/Analytics';
import {useLatest} from '#/core/hooks/useLatest';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  useRemoveSubscription,
  useRemoveSubscriptionMember,
} from '#/tournaments/data/subscriptions/hooks';
import {useEntry} from '#/tournaments/joining/useEntry';
import {useRefusal} from '#/tournaments/joining/useRefusal';
import {attempt} from '#/ui/feedback/attempt';
import {DangerButtons} from '#/ui/feedback/DangerButtons';
import {useModal} from '#/ui/feedback/useModal';
import {useToast} from '#/ui/feedback/useToast';
import {appIcons} from '#/ui/media/appIcons';
import Text from '#/ui/text/Text';
import TextBlock from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';

const ModalText = styled(Text)`
  text-align: center;
  color: ${white.highEmphasis};
`;

/** Leaving one's team in a tournament, to be free for the one that invites. */
export function useTeamSwap(championshipId: string) {
  const {formatMessage} = useIntl();
  const modal = useModal();
  const toast = useToast();
  const {showToast} = useRefusal();
  const {userId, subscription, isLeader} = useEntry(championshipId);
  const wholeTeam = useRemoveSubscription();
  const onlyMe = useRemoveSubscriptionMember();
  const [hasLeftCurrentTeam, setHasLeft] = useState(false);

  // `leaveTeam` is declared further down, which works because this callback runs on a press, after
  // the render has finished. If a member has become captain since the dialog opened, `wasLeader`
  // is false and `isLeader` is true, so the dialog opens again with the captain's warning and
  // nothing is sent.
  const leave = useLatest(async (wasLeader: boolean) => {
    // The other role's warning is another.
    if (wasLeader !== isLeader) return leaveTeam();
    modal.close();
    const {id: teamId, name = ''} = subscription?.team ?? {};
    // Without a team or a user there is nothing to remove, so the dialog just closes.
    if (!teamId || !userId) return;
    // The captain's request takes the team out as a whole, and the other one takes out only this
    // player.
    const leaving = isLeader
      ? wholeTeam.dispatchAndWait({championshipId, teamId})
      : onlyMe.dispatchAndWait({championshipId, teamId, userId});
    if (!(await attempt(leaving, showToast))) return;
    Analytics.track(
      UserParticipationChangedEvent({
        userId,
        entityId: championshipId,
        action: 'leave',
        reason: 'team swap',
      }),
    );
    setHasLeft(true);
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

  // The text and the `isLeader` passed on by the button come from the same render, so `wasLeader`
  // is the role that the player was actually warned about.
  const warning = isLeader
    ? sharedMessages.leavingTournamentTeamAsTheTeamCaptain
    : sharedMessages.leavingTournamentTeamAsTheTeamMember;
  const leaveTeam = () =>
    modal.open({
      title: formatMessage(sharedMessages.leaveTeam),
      content: <ModalText>{formatMessage(warning)}</ModalText>,
      buttons: (
        <DangerButtons onPress={() => leave(isLeader)}>
          {formatMessage(sharedMessages.leaveTeam)}
        </DangerButtons>
      ),
    });
  // One attempt uses just one of the two requests, so either of them loading means that the player
  // is leaving.
  return {leaveTeam, hasLeftCurrentTeam, isLeaving: wholeTeam.isLoading || onlyMe.isLoading};
}
