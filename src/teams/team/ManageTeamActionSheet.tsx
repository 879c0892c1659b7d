import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useRemoveMemberV2, useUpdateMemberRole} from '#/teams/data/hooks';
import {type TeamMemberEntry, type TeamRecord, TeamRole} from '#/teams/data/types';
import Button from '#/ui/buttons/Button';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {useToggle} from '#/ui/hooks/useToggle';
import {appIcons} from '#/ui/media/appIcons';
import {type Choice, ChoiceSheet} from '#/ui/sheets/ChoiceSheet';
import type {MemberAction} from './powers';

type Props = {team: TeamRecord; member: TeamMemberEntry; actions: MemberAction[]};

/** The "more" button of a member's row. */
export function ManageTeamActionSheet({team, member: {guid, nickname: name}, actions}: Props) {
  const {formatMessage} = useIntl();
  const {confirm} = useAlerts();
  const {showResult} = useResultToasts();
  const [isOpen, , open, close] = useToggle();
  const roles = useUpdateMemberRole();
  const removal = useRemoveMemberV2();

  const target = {id: team.guid, userId: guid};
  const give = (role: TeamRole) =>
    showResult(
      roles.dispatchAndWait({...target, params: {role}}),
      formatMessage(
        role === TeamRole.User ? sharedMessages.playerDemoted : sharedMessages.playerPromoted,
        {name},
      ),
    );
  const promote = formatMessage(sharedMessages.promoteToLeader);
  const remove = formatMessage(sharedMessages.remove);
  const choices: Record<MemberAction, Omit<Choice, 'key'>> = {
    promote_to_leader: {
      text: promote,
      async onPress() {
        if (await confirm(promote, formatMessage(sharedMessages.promotingMessage, {user: name})))
          await give(TeamRole.Leader);
      },
    },
    promote_to_officer: {
      text: formatMessage(sharedMessages.promoteToOfficer),
      onPress: () => give(TeamRole.Officer),
    },
    demote_to_member: {
      text: formatMessage(sharedMessages.demoteToMember),
      onPress: () => give(TeamRole.User),
    },
    remove_player: {
      text: remove,
      async onPress() {
        if (
          await confirm(
            remove,
            formatMessage(sharedMessages.areYouSureYouWantToRemoveUser, {user: name}),
          )
        ) {
          await showResult(
            removal.dispatchAndWait(target),
            formatMessage(sharedMessages.playerRemoved, {name}),
          );
        }
      },
    },
  };
  return (
    <>
      <Button
        color="alternative"
        icon={appIcons.icon_more}
        accessibilityLabel={`${formatMessage(sharedMessages.more)}: ${name}`}
        isLoading={roles.isLoading || removal.isLoading}
        onPress={open}
      />
      <ChoiceSheet
        title={name}
        isVisible={isOpen}
        onClose={close}
        choices={actions.map(key => ({key, ...choices[key]}))}
      />
    </>
  );
}
