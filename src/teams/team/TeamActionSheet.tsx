import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useDeleteTeam, useRemoveMemberV2} from '#/teams/data/hooks';
import type {TeamRecord} from '#/teams/data/types';
import {useAlerts} from '#/ui/feedback/useAlerts';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import type {FadeStyle} from '#/ui/header/FadingButton';
import {HeaderMenu} from '#/ui/header/HeaderMenu';
import {useGoBack} from '#/ui/header/useGoBack';
import type {Choice} from '#/ui/sheets/ChoiceSheet';
import {chooseTeamActions, type TeamAction} from './powers';

/** The "more" button of a team's header, for whoever may do something with the team. */
export function TeamActionSheet({team, fading}: {team: TeamRecord; fading: FadeStyle}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const {confirm, explain} = useAlerts();
  const {showResult} = useResultToasts();
  const userId = useAppSelector(selectCurrentUserId);
  const removal = useRemoveMemberV2();
  const deletion = useDeleteTeam();
  const actions = chooseTeamActions(team, userId);
  if (!userId || !actions.length) return null;

  const {guid: id, name} = team;
  const part = async (write: Promise<unknown>, success: string) => {
    if (await showResult(write, success)) goBack();
  };
  const leave = formatMessage(sharedMessages.leaveTeam);
  const disband = formatMessage(sharedMessages.deleteTeam);
  const choices: Record<TeamAction, Omit<Choice, 'key'>> = {
    leave_team: {
      text: leave,
      async onPress() {
        if (team.leader === userId)
          explain(leave, formatMessage(sharedMessages.mustPromoteToLeave));
        else if (
          await confirm(
            leave,
            formatMessage(sharedMessages.areYouSureYouWantToLeaveEntity, {entity: name}),
          )
        ) {
          await part(
            removal.dispatchAndWait({id, userId}),
            formatMessage(sharedMessages.teamsUpdated),
          );
        }
      },
    },
    edit_team: {
      text: formatMessage(sharedMessages.editTeam),
      onPress: () => navigation.navigate('EditTeam', {teamId: id}),
    },
    delete_team: {
      text: disband,
      async onPress() {
        if ((team.members_ids?.length ?? 0) > 1) {
          explain(disband, formatMessage(sharedMessages.mustRemoveAllMembersInTeam, {team: name}));
        } else if (
          await confirm(
            disband,
            formatMessage(sharedMessages.areYouSureYouWantToDeleteEntity, {entity: name}),
          )
        ) {
          await part(deletion.dispatchAndWait({id}), formatMessage(sharedMessages.teamDeleted));
        }
      },
    },
  };
  return (
    <HeaderMenu
      title={name}
      fading={fading}
      choices={actions.map(key => ({key, ...choices[key]}))}
      testID="TeamActionSheet"
    />
  );
}
