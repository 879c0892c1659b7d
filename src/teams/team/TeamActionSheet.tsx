/*
 * Offers the leave, edit and delete actions of a team in a header menu. chooseTeamActions decides
 * from the team and the current user which of them appear, and with none the component renders
 * nothing. Leaving and deleting first check a condition of the team, then ask for confirmation,
 * then send the request, and the screen is left only if showResult resolves to a truthy value.
 * Editing only navigates.
 */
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
import {chooseTeamActions, type TeamAction} from './teamActions';

/** The "more" button in a team's header. Hidden for users who can't do anything with the team. */
export function TeamActionSheet({team, fadeStyle}: {team: TeamRecord; fadeStyle: FadeStyle}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const goBack = useGoBack();
  const {confirm, showAlert} = useAlerts();
  const {showResult} = useResultToasts();
  const userId = useAppSelector(selectCurrentUserId);
  const memberRemoval = useRemoveMemberV2();
  const teamDeletion = useDeleteTeam();
  const actions = chooseTeamActions(team, userId);
  // This return has to stay below the hooks, because React needs them to run in the same order on
  // each render. chooseTeamActions already gives an empty list without a user, but the check of
  // `userId` also narrows its type to a string for the requests below.
  if (!userId || !actions.length) return null;

  const {guid: id, name} = team;
  // The caller has already started `request`. A falsy result keeps the user on this page.
  const showResultAndGoBack = async (request: Promise<unknown>, success: string) => {
    if (await showResult(request, success)) goBack();
  };
  const leaveText = formatMessage(sharedMessages.leaveTeam);
  const deleteText = formatMessage(sharedMessages.deleteTeam);
  const choices: Record<TeamAction, Omit<Choice, 'key'>> = {
    leave_team: {
      text: leaveText,
      async onPress() {
        // A leader gets only an alert and no request. Once another member has become the leader,
        // `team.leader` differs from `userId` and the same choice goes on to the confirmation.
        if (team.leader === userId)
          showAlert(leaveText, formatMessage(sharedMessages.mustPromoteToLeave));
        else if (
          await confirm(
            leaveText,
            formatMessage(sharedMessages.areYouSureYouWantToLeaveEntity, {entity: name}),
          )
        ) {
          await showResultAndGoBack(
            memberRemoval.dispatchAndWait({id, userId}),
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
      text: deleteText,
      async onPress() {
        // A missing list counts as 0 members and a list with one ID also passes, so both go on to
        // the confirmation. With two IDs, 2 > 1 holds and the alert is shown instead.
        if ((team.members_ids?.length ?? 0) > 1) {
          showAlert(
            deleteText,
            formatMessage(sharedMessages.mustRemoveAllMembersInTeam, {team: name}),
          );
        } else if (
          await confirm(
            deleteText,
            formatMessage(sharedMessages.areYouSureYouWantToDeleteEntity, {entity: name}),
          )
        ) {
          await showResultAndGoBack(
            teamDeletion.dispatchAndWait({id}),
            formatMessage(sharedMessages.teamDeleted),
          );
        }
      },
    },
  };
  return (
    <HeaderMenu
      title={name}
      fadeStyle={fadeStyle}
      choices={actions.map(key => ({key, ...choices[key]}))}
      testID="TeamActionSheet"
    />
  );
}
