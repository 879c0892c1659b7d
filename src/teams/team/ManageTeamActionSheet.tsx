/*
 * Shows the button that opens a sheet of choices for one team member, and carries out the choice
 * that is pressed. The caller decides which actions are offered, and this component adds a text
 * and a handler to each. Role changes go through one helper and removal has its own request, both
 * addressed by the same pair of IDs. Their results are reported through showResult, and the button
 * shows a loading state while either request runs.
 */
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
import type {MemberAction} from './teamActions';

type Props = {team: TeamRecord; member: TeamMemberEntry; actions: MemberAction[]};

/** The "more" button in a team member's row, with the actions for that member. */
export function ManageTeamActionSheet({team, member: {guid, nickname: name}, actions}: Props) {
  const {formatMessage} = useIntl();
  const {confirm} = useAlerts();
  const {showResult} = useResultToasts();
  const [isOpen, , open, close] = useToggle();
  const roleUpdate = useUpdateMemberRole();
  const memberRemoval = useRemoveMemberV2();

  // Both requests use this pair, with the team's ID under `id`. A role change only adds `params`,
  // which gives {id, userId, params: {role}}.
  const memberRef = {id: team.guid, userId: guid};
  // Only TeamRole.User counts as a demotion, so both Leader and Officer give the "promoted"
  // message.
  const changeRole = (role: TeamRole) =>
    showResult(
      roleUpdate.dispatchAndWait({...memberRef, params: {role}}),
      formatMessage(
        role === TeamRole.User ? sharedMessages.playerDemoted : sharedMessages.playerPromoted,
        {name},
      ),
    );
  const promoteText = formatMessage(sharedMessages.promoteToLeader);
  const removeText = formatMessage(sharedMessages.remove);
  // The Record type makes TypeScript reject a new MemberAction that has no entry here. `key` is
  // left out because it is added when `actions` is mapped, which also sets the order of the
  // choices.
  const choices: Record<MemberAction, Omit<Choice, 'key'>> = {
    promote_to_leader: {
      text: promoteText,
      async onPress() {
        // Nothing is sent unless the user confirms. The two other role changes below skip this
        // question.
        if (
          await confirm(promoteText, formatMessage(sharedMessages.promotingMessage, {user: name}))
        )
          await changeRole(TeamRole.Leader);
      },
    },
    promote_to_officer: {
      text: formatMessage(sharedMessages.promoteToOfficer),
      onPress: () => changeRole(TeamRole.Officer),
    },
    demote_to_member: {
      text: formatMessage(sharedMessages.demoteToMember),
      onPress: () => changeRole(TeamRole.User),
    },
    remove_player: {
      text: removeText,
      async onPress() {
        if (
          await confirm(
            removeText,
            formatMessage(sharedMessages.areYouSureYouWantToRemoveUser, {user: name}),
          )
        ) {
          await showResult(
            memberRemoval.dispatchAndWait(memberRef),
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
        isLoading={roleUpdate.isLoading || memberRemoval.isLoading}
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
