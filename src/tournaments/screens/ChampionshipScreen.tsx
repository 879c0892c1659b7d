import {useEffect, useEffectEvent, useRef, useState} from 'react';
import {View} from 'react-native';
import {useSharedValue} from 'react-native-reanimated';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import type {ScreenProps} from '#/navigation/routes/params';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {TEAM_LEAGUES_TAG} from '#/tournaments/data/championship/constants/tournamentConstants';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {SensitiveRequirementNotMatch} from '#/tournaments/joining/requirements/SensitiveRequirementNotMatch';
import {useTournamentEntry} from '#/tournaments/joining/useTournamentEntry';
import {AsyncList} from '#/ui/async/AsyncList';
import {isFetching, type LoadingState, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {useBracketTab} from './bracket/useBracketTab';
import {ChampionshipChat} from './ChampionshipChat';
import {ChampionshipHead} from './ChampionshipHead';
import {HeaderNavBar} from './HeaderNavBar';
import {useMatchesTab} from './matches/useMatchesTab';
import {Overview} from './overview/Overview';
import {PinnedColumns} from './PinnedColumns';
import {usePodiumPlace} from './podium/usePodiumPlace';
import {useResultsTab} from './results/useResultsTab';
import {TeamLeaguesTournament} from './TeamLeaguesTournament';
import {TournamentActionSheet} from './TournamentActionSheet';
import type {TabContent, TabId, TabRow} from './tabs';
import {useChampionship} from './useChampionship';
import {useRestriction} from './useRestriction';
import {useRulesTab} from './useRulesTab';
import {useTeamsTab} from './useTeamsTab';
import {useTournaments} from './useTournaments';

export function TournamentListContent({route}: ScreenProps<'Championship'>) {
  return <Gate key={route.params.id} championshipId={route.params.id} />;
}

type Loader = ReturnType<typeof useTournaments>;

/** The tournament goes on loading behind a notice, which may be lifted by what arrives. */
function Gate({championshipId}: WithChampionshipId) {
  const loader = useTournaments({championshipId});
  const championship = useChampionship(championshipId);
  const restriction = useRestriction(championshipId);

  if (restriction) return <SensitiveRequirementNotMatch message={restriction} />;
  if (championship?.tags?.includes(TEAM_LEAGUES_TAG))
    return <TeamLeaguesTournament championshipId={championshipId} />;
  return <Page championshipId={championshipId} loader={loader} />;
}

/**
 * Reads a tab again that is from before this visit, the user's joining, the start, the end of a round
 * or the last refresh. No push tells the lists of these. Gives what to call at a refresh, which reads
 * the shown tab itself.
 */
function useRenewedTab(id: TabId, stage: string, loading: LoadingState) {
  const readAt = useRef<Partial<Record<TabId, string>>>({});
  const renew = useEffectEvent(() => loading.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    if (id !== 'overview' && readAt.current[id] !== stage) renew();
    readAt.current[id] = stage;
  }, [id, stage]);
  return () => {
    for (const other of Object.keys(readAt.current) as TabId[])
      if (other !== id) readAt.current[other] = '';
  };
}

const keyOf = (row: TabRow) => row.key;
const kindOf = (row: TabRow) => row.kind;
/** At the top the newest comes first. */
const HOLD_PLACE = {maintainVisibleContentPosition: {autoscrollToTopThreshold: 1}};
const drawRow = ({item}: {item: TabRow}) => item.view;

/** All tabs share one list, so that the head stays where it was scrolled to. */
function Page({championshipId, loader}: WithChampionshipId & {loader: Loader}) {
  const [selected, select] = useState<TabId>('overview');
  const championship = useChampionship(championshipId);
  const {scroll, listProps} = useEntityScroll();
  const headHeight = useSharedValue(0);

  const propsOf = (id: TabId) => ({championshipId, isShown: selected === id});
  const teams = useTeamsTab(propsOf('teams'));
  const matches = useMatchesTab(propsOf('matches'));
  const bracket = useBracketTab(propsOf('bracket'));
  const results = useResultsTab(propsOf('results'));
  const rules = useRulesTab(propsOf('rules'));

  const overview: TabContent = {
    loading: treatNotFoundAsGone(loader.championship),
    header: championship && <Overview championship={championship} onSelectTab={select} />,
    placeholder: championship ? null : undefined,
  };
  // Without the tournament no tab knows what to ask for.
  const tab = championship
    ? {overview, teams, matches, bracket, results, rules}[selected]
    : overview;

  const podium = usePodiumPlace({championshipId});
  const {subscription} = useTournamentEntry(championshipId);
  const rounds = Object.values(championship?.groups ?? {}).map(group => group?.currentRoundNumber);
  const stage = `${championship?.status} ${subscription?.id} ${tab.followsRounds ? rounds : ''}`;
  const shown = tab === overview ? 'overview' : selected;
  const outdateOthers = useRenewedTab(shown, stage, tab.loading);

  const revalidateParts: LoadingState['revalidate'] = options => {
    podium.revalidate(options);
    outdateOthers();
    tab.loading.revalidate(options);
  };
  useBackgroundRefetch(revalidateParts);
  // The player may return from a match that has changed these tabs. The teams aren't reloaded then, because
  // all pages of a large tournament would block the screen.
  useRefetchOnFocus(
    options => tab !== teams && tab.followsRounds && tab.loading.revalidate(options),
  );

  const loading: LoadingState = {
    ...tab.loading,
    // What was shown of the overview stays as it is when a later read fails.
    ...(tab === overview && championship && {error: undefined}),
    isRevalidating: loader.isRevalidating || isFetching(tab.loading),
    revalidate(options) {
      loader.revalidateTournament(options);
      revalidateParts(options);
    },
  };

  const retry = () => loader.revalidateTournament({force: true});
  const header = (
    <>
      <View onLayout={({nativeEvent}) => headHeight.set(nativeEvent.layout.height)}>
        <ChampionshipHead
          championshipId={championshipId}
          scroll={scroll}
          isLoading={loader.isLoadingTournament}
          isEntryAwaited={loader.isEntryAwaited}
          place={podium.place}
          onRetry={championship && loader.isEntryUnknown ? retry : undefined}
        />
        <HeaderNavBar championshipId={championshipId} selected={selected} onSelect={select} />
        {tab.header}
      </View>
      {tab.columns}
    </>
  );

  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={championship?.name}
      drawer={<ChampionshipChat championshipId={championshipId} />}
      rightSlot={fading => (
        <TournamentActionSheet championshipId={championshipId} fading={fading} />
      )}
    >
      <AsyncList
        {...listProps}
        {...(tab.growsWithin && HOLD_PLACE)}
        testID="championship"
        loading={loading}
        data={tab.rows}
        empty={tab.empty}
        placeholder={tab.placeholder}
        rowInset={0}
        keyExtractor={keyOf}
        getItemType={kindOf}
        renderItem={drawRow}
        ListHeaderComponent={header}
      />
      {tab.columns && (
        <PinnedColumns scroll={scroll} from={headHeight}>
          {tab.columns}
        </PinnedColumns>
      )}
    </EntityPage>
  );
}
