import {StackActions, useNavigation} from '@react-navigation/native';
import {useLayoutEffect} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {deleteDraft, saveDraft} from '#/core/memory/drafts';
import {useSavedDraft} from '#/core/memory/useSavedDraft';
import {useAppDispatch} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {dispatchToOwnNavigator} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {useSaveDraftOnInterruption} from '#/navigation/useSaveDraftOnInterruption';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {useJoinChampionship, useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import type {ChampionshipTeamArgs, LineUp} from '#/tournaments/data/subscriptions/types';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {combineLoading, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {WideButton} from '#/ui/buttons/WideButton';
import {useResultToasts} from '#/ui/feedback/useResultToasts';
import {waitForSuccess} from '#/ui/feedback/waitForSuccess';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {sizing} from '#/ui/theme/tokens';
import {withoutDeparted} from '../banner/members';
import {Column} from '../layout';
import {useJoinErrorToast} from '../useJoinErrorToast';
import {trackJoinStep, useTournamentEntry} from '../useTournamentEntry';
import type {LineUpPosition} from './picking';
import {firstLineUp} from './picking';
import {RosterSections} from './RosterSections';

export interface TeamManageParams extends ChampionshipTeamArgs {
  isJoinTournament?: boolean;
  viewMode?: boolean;
  /** Before joining: what has been put together so far. The picker comes back with it. */
  lineUp?: LineUp;
}

/** A team's line-up for a tournament: put together before joining, changed later, or looked at. */
export function TeamManage({route: {params}}: ScreenProps<'TeamManage'>) {
  const {championshipId, teamId, isJoinTournament, viewMode} = params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {userId, championship, subscription} = useTournamentEntry(championshipId);
  const tournament = useGetChampionship({championshipId});
  const team = useLiveTeam(!viewMode && teamId);
  const {loading: entry} = useOwnSubscription(championshipId);
  const join = useJoinChampionship();
  const outcome = useResultToasts();
  const refusal = useJoinErrorToast();
  const dispatch = useAppDispatch();

  const teamSize = championship?.matchConfiguration?.overview?.team_size;
  const memberIds = team.data?.members_ids;
  const firstOne =
    userId && memberIds && teamSize ? firstLineUp(userId, memberIds, teamSize) : undefined;
  const form = `lineUp ${championshipId} ${teamId}` as const;
  const draft = useSavedDraft(form);
  const begun = params.lineUp ?? draft;
  useSaveDraftOnInterruption(() =>
    isJoinTournament && begun ? saveDraft(form, begun) : undefined,
  );
  const stored = isJoinTournament ? (begun ?? firstOne) : subscription;
  const lineUp = stored && withoutDeparted<LineUp>(stored, viewMode ? undefined : memberIds);
  const members = viewMode
    ? subscription?.team?.members
    : team.data?.members?.map(({guid, nickname, avatar}) => ({
        id: guid,
        nickname,
        avatarUrl: avatar,
      }));
  const canEdit = !viewMode && lineUp !== undefined && lineUp.leader === userId;

  const shownName = !canEdit && !isJoinTournament ? subscription?.team?.name : params.label;
  useLayoutEffect(() => navigation.setOptions({headerTitle: shownName}), [navigation, shownName]);

  const backToTournament = () => dispatchToOwnNavigator(navigation, StackActions.pop(2));

  async function send() {
    const {coaches, ...others} = lineUp ?? {};
    const team = {...others, ...(coaches?.length && {coaches}), teamId};
    const joining = join.dispatchAndWait({championshipId, teamId, team});
    if (
      !(await waitForSuccess(joining, error => refusal.showScreen(error, 'team', backToTournament)))
    )
      return;
    dispatch(deleteDraft(form));
    trackJoinStep(EVENTS.CHAMPIONSHIP_JOINED_FROM_MOBILE, championship);
    outcome.showSuccess(formatMessage(sharedMessages.joined));
    backToTournament();
  }

  const pick = (place: LineUpPosition) =>
    navigation.navigate('TeamPlayersSelection', {
      championshipId,
      teamId,
      ...place,
      localSubscription: isJoinTournament ? lineUp : undefined,
    });

  return (
    <OptimizedSafeAreaView disableTopSafeArea style={{flex: 1}}>
      <AsyncScrollView
        loading={combineLoading(
          tournament,
          treatNotFoundAsGone(team),
          ...(isJoinTournament ? [] : [treatNotFoundAsGone(entry)]),
        )}
        data={championship && members && lineUp && {championship, members, lineUp}}
        placeholder={[5, 3, 1, 1].map((count, section) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a section is its place
          <PlaceholderRows key={section} count={count} pictureSize={sizing(10)} hasHeading />
        ))}
      >
        {loaded => (
          <RosterSections
            {...loaded}
            screened={isJoinTournament ? undefined : subscription?.screeningsCompleted}
            onPick={canEdit ? pick : undefined}
          />
        )}
      </AsyncScrollView>
      {isJoinTournament && canEdit && (
        <Column>
          <WideButton
            disabled={!teamSize || (lineUp.roster?.length ?? 0) < teamSize}
            isLoading={join.isLoading}
            onPress={send}
          >
            {formatMessage(sharedMessages.joinTournament)}
          </WideButton>
        </Column>
      )}
    </OptimizedSafeAreaView>
  );
}
