import {StackActions, useNavigation} from '@react-navigation/native';
import {useLayoutEffect} from 'react';
import {useIntl} from 'react-intl';
import {EVENTS} from '#/analytics/product/events';
import {forgetDraft, keepDraft} from '#/core/memory/drafts';
import {useKeptDraft} from '#/core/memory/useKeptDraft';
import {useAppDispatch} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {dispatchHere} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {useClosedFromOutside} from '#/navigation/useClosedFromOutside';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {useJoinChampionship, useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import type {ByTeam, LineUp} from '#/tournaments/data/subscriptions/types';
import {WideButton} from '#/ui/buttons/WideButton';
import {attempt} from '#/ui/feedback/attempt';
import {useOutcome} from '#/ui/feedback/useOutcome';
import {LoadedPage} from '#/ui/loaded/LoadedPage';
import {goneIfNotFound, loadingAll} from '#/ui/loaded/loading';
import {PlaceholderRows} from '#/ui/loaded/PlaceholderRows';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import {sizing} from '#/ui/theme/tokens';
import {withoutDeparted} from '../banner/members';
import {Column} from '../layout';
import {trackStep, useEntry} from '../useEntry';
import {useRefusal} from '../useRefusal';
import type {Place} from './picking';
import {firstLineUp} from './picking';
import {RosterSections} from './RosterSections';

export interface TeamManageParams extends ByTeam {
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
  const {userId, championship, subscription} = useEntry(championshipId);
  const tournament = useGetChampionship({championshipId});
  const team = useLiveTeam(!viewMode && teamId);
  const {loading: entry} = useOwnSubscription(championshipId);
  const join = useJoinChampionship();
  const outcome = useOutcome();
  const refusal = useRefusal();
  const dispatch = useAppDispatch();

  const teamSize = championship?.matchConfiguration?.overview?.team_size;
  const memberIds = team.data?.members_ids;
  const firstOne =
    userId && memberIds && teamSize ? firstLineUp(userId, memberIds, teamSize) : undefined;
  const form = `lineUp ${championshipId} ${teamId}` as const;
  const draft = useKeptDraft(form);
  const begun = params.lineUp ?? draft;
  useClosedFromOutside(() => (isJoinTournament && begun ? keepDraft(form, begun) : undefined));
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

  const backToTournament = () => dispatchHere(navigation, StackActions.pop(2));

  async function send() {
    const {coaches, ...others} = lineUp ?? {};
    const team = {...others, ...(coaches?.length && {coaches}), teamId};
    const joining = join.dispatchAndWait({championshipId, teamId, team});
    if (!(await attempt(joining, error => refusal.showScreen(error, 'team', backToTournament))))
      return;
    dispatch(forgetDraft(form));
    trackStep(EVENTS.CHAMPIONSHIP_JOINED_FROM_MOBILE, championship);
    outcome.succeeded(formatMessage(sharedMessages.joined));
    backToTournament();
  }

  const pick = (place: Place) =>
    navigation.navigate('TeamPlayersSelection', {
      championshipId,
      teamId,
      ...place,
      localSubscription: isJoinTournament ? lineUp : undefined,
    });

  return (
    <OptimizedSafeAreaView disableTopSafeArea style={{flex: 1}}>
      <LoadedPage
        loading={loadingAll(
          tournament,
          goneIfNotFound(team),
          ...(isJoinTournament ? [] : [goneIfNotFound(entry)]),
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
      </LoadedPage>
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
