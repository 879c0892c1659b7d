/*
 * Serves three situations: joining with a team, changing the line-up of a joined team, and only
 * viewing it. The line-up comes from the route, a draft, a default or the subscription, is cleared
 * of departed members and goes to the roster sections. A pressed position opens the player
 * selection. While joining, the changed line-up returns through the route params and stays local
 * until the join request sends it; after that, the subscription is the source.
 */
import {StackActions, useNavigation} from '@react-navigation/native';
import {useLayoutEffect} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {sharedMessages} from '#/l10n/sharedMessages';
import {dispatchToOwnNavigator} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {useDraft} from '#/navigation/useDraft';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {useJoinChampionship, useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import type {ChampionshipTeamArgs, LineUp} from '#/tournaments/data/subscriptions/types';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {combineRequests, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {WideButton} from '#/ui/buttons/WideButton';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {sizing} from '#/ui/theme/tokens';
import {removeDepartedMembers} from '../banner/members';
import {Column} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {trackJoinStep, useTournamentEntry} from '../useTournamentEntry';
import type {LineUpPosition} from './lineUpSelection';
import {createInitialLineUp} from './lineUpSelection';
import {RosterSections} from './RosterSections';

export interface TeamManageParams extends ChampionshipTeamArgs {
  /**
   * Makes the screen work on a local line-up and show the join button. Otherwise the line-up is
   * that of the subscription.
   */
  isJoinTournament?: boolean;
  /**
   * Takes the members from the subscription instead of the live team, and rules out changes even
   * for the captain.
   */
  viewMode?: boolean;
  /**
   * The unsaved line-up of a team that hasn't joined yet. The player selection passes it to this
   * screen.
   */
  lineUp?: LineUp;
}

/**
 * Shows a team's line-up for a tournament. The captain uses this screen to join and to change the
 * line-up later.
 */
export function TeamManage({route: {params}}: ScreenProps<'TeamManage'>) {
  const {championshipId, teamId, isJoinTournament, viewMode} = params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {userId, championship, subscription} = useTournamentEntry(championshipId);
  const championshipRequest = useGetChampionship({championshipId});
  const teamRequest = useLiveTeam(!viewMode && teamId);
  const {subscriptionRequest} = useOwnSubscription(championshipId);
  const joinRequest = useJoinChampionship();
  const resultToasts = useResultToasts();
  const joinErrorToast = useJoinErrorToast();

  const teamSize = championship?.matchConfiguration?.overview?.team_size;
  const memberIds = teamRequest.data?.members_ids;
  // Stays undefined until the user, the members and the team size are all known. A team size of 0
  // counts as unknown.
  const initialLineUp =
    userId && memberIds && teamSize ? createInitialLineUp(userId, memberIds, teamSize) : undefined;
  // The key contains both ids, so each team has a separate draft for each tournament. The draft is
  // finished only after a successful join, so a failed attempt doesn't lose the selection.
  const [draft, setDraft, finishDraft] = useDraft(`lineUp ${championshipId} ${teamId}`);
  // Let the draft contain the latest selection, so that an interruption saves it.
  if (params.lineUp && params.lineUp !== draft) setDraft(params.lineUp);
  // Ignore a draft in which somebody else is captain, because only the captain can join or edit the
  // line-up.
  const ownDraft = draft?.leader === userId ? draft : undefined;
  // The line-up in the route wins, because it is what the player selection has just returned.
  const startedLineUp = params.lineUp ?? ownDraft;
  // A captain who is joining thus gets the returned selection, else the own draft, else the
  // default line-up. A joined team doesn't use any of them.
  const savedLineUp = isJoinTournament ? (startedLineUp ?? initialLineUp) : subscription;
  // In view mode there is no live member list to compare with, so undefined is passed instead.
  const lineUp =
    savedLineUp && removeDepartedMembers<LineUp>(savedLineUp, viewMode ? undefined : memberIds);
  const members = viewMode
    ? subscription?.team?.members
    : teamRequest.data?.members?.map(({guid, nickname, avatar}) => ({
        id: guid,
        nickname,
        avatarUrl: avatar,
      }));
  // The comparison with undefined also narrows the type, which lets the join button below read the
  // roster once canEdit is true.
  const canEdit = !viewMode && lineUp !== undefined && lineUp.leader === userId;

  // Someone who only looks at a joined team gets the name from the subscription. The label from
  // the route is used for joining and editing.
  const headerTitle = !canEdit && !isJoinTournament ? subscription?.team?.name : params.label;
  useLayoutEffect(() => navigation.setOptions({headerTitle}), [navigation, headerTitle]);

  // Closes this screen and the one below it, which is the team list if the user chose the team
  // there.
  const goBackToTournament = () => dispatchToOwnNavigator(navigation, StackActions.pop(2));

  // Sends the line-up and waits for the result. The steps after the check run only on success, and
  // leaving the screen comes last. On failure, the error screen receives the same way back to the
  // tournament.
  async function joinTournament() {
    // Coaches are split off so that an empty list is left out of the request: with coaches [] the
    // key is missing, while a list with one id is sent as it is.
    const {coaches, ...otherRoles} = lineUp ?? {};
    const team = {...otherRoles, ...(coaches?.length && {coaches}), teamId};
    const request = joinRequest.dispatchAndWait({championshipId, teamId, team});
    const hasJoined = await waitForSuccess(request, error =>
      joinErrorToast.showErrorScreen(error, 'team', goBackToTournament),
    );
    if (!hasJoined) return;
    finishDraft();
    trackJoinStep(EVENTS.CHAMPIONSHIP_JOINED_FROM_MOBILE, championship);
    resultToasts.showSuccess(formatMessage(sharedMessages.joined));
    goBackToTournament();
  }

  // The position adds the mode and, depending on the pressed row, a player id or the flag for
  // multiple selection. The line-up is passed along only while joining.
  const openPlayerSelection = (position: LineUpPosition) =>
    navigation.navigate('TeamPlayersSelection', {
      championshipId,
      teamId,
      ...position,
      localSubscription: isJoinTournament ? lineUp : undefined,
    });

  // The subscription takes part in the loading state only after joining, because the joining mode
  // doesn't read it. The join button stays disabled until the roster is filled: with a team size
  // of 5, four players aren't enough.
  return (
    <OptimizedSafeAreaView disableTopSafeArea style={{flex: 1}}>
      <AsyncScrollView
        request={combineRequests(
          championshipRequest,
          treatNotFoundAsGone(teamRequest),
          ...(isJoinTournament ? [] : [treatNotFoundAsGone(subscriptionRequest)]),
        )}
        data={championship && members && lineUp && {championship, members, lineUp}}
        placeholder={[5, 3, 1, 1].map((count, section) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the sections never change their order
          <PlaceholderRows key={section} count={count} pictureSize={sizing(10)} hasHeading />
        ))}
      >
        {rosterProps => (
          <RosterSections
            {...rosterProps}
            screenedUserIds={isJoinTournament ? undefined : subscription?.screeningsCompleted}
            onSelectPosition={canEdit ? openPlayerSelection : undefined}
          />
        )}
      </AsyncScrollView>
      {isJoinTournament && canEdit && (
        <Column>
          <WideButton
            disabled={!teamSize || (lineUp.roster?.length ?? 0) < teamSize}
            isLoading={joinRequest.isLoading}
            onPress={joinTournament}
          >
            {formatMessage(sharedMessages.joinTournament)}
          </WideButton>
        </Column>
      )}
    </OptimizedSafeAreaView>
  );
}
