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
import {GonePage, useIsGone} from '#/ui/entity/GonePage';
import {useBracketTab} from './bracket/useBracketTab';
import {ChampionshipChat} from './ChampionshipChat';
import {ChampionshipHeader} from './ChampionshipHeader';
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
  return <AccessGate key={route.params.id} championshipId={route.params.id} />;
}

type Loader = ReturnType<typeof useTournaments>;

/**
 * Shows the tournament only if it still exists and the user is allowed to see it. The tournament is
 * kept up to date for all users, because a change might give them access.
 */
function AccessGate({championshipId}: WithChampionshipId) {
  const loader = useTournaments({championshipId});
  const championship = useChampionship(championshipId);
  const restriction = useRestriction(championshipId);
  const isGone = useIsGone(loader.championshipRequest);
  const gonePageScroll = useSharedValue(0);

  if (isGone) return <GonePage scroll={gonePageScroll} />;
  if (restriction) return <SensitiveRequirementNotMatch message={restriction} />;
  if (championship?.tags?.includes(TEAM_LEAGUES_TAG))
    return <TeamLeaguesTournament championshipId={championshipId} />;
  return <ChampionshipPage championshipId={championshipId} loader={loader} />;
}

/**
 * Refetches the shown tab unless it was already loaded for the current `version`. This is needed
 * because realtime events don't update every list. Skips the overview, because `useTournaments`
 * keeps it up to date. Returns a function that marks all other tabs as outdated, so that they are
 * refetched when they are opened next.
 */
function useRefetchOutdatedTab(shownTabId: TabId, version: string, request: LoadingState) {
  const loadedVersions = useRef<Partial<Record<TabId, string>>>({});
  const refetchTab = useEffectEvent(() => request.revalidate(REFETCH_AFTER_CHANGE));
  useEffect(() => {
    const isOutdated = loadedVersions.current[shownTabId] !== version;
    if (isOutdated && shownTabId !== 'overview') refetchTab();
    loadedVersions.current[shownTabId] = version;
  }, [shownTabId, version]);

  return function markOtherTabsOutdated() {
    loadedVersions.current = {[shownTabId]: loadedVersions.current[shownTabId]};
  };
}

const getRowKey = (row: TabRow) => row.key;
const getRowKind = (row: TabRow) => row.kind;
/** Keeps visible rows in place when rows are inserted above them, except at the top of the list. */
const KEEP_SCROLL_POSITION = {maintainVisibleContentPosition: {autoscrollToTopThreshold: 1}};
const renderRow = ({item}: {item: TabRow}) => item.view;

/** All tabs share one list, so that the header keeps its scroll position when the tab changes. */
function ChampionshipPage({championshipId, loader}: WithChampionshipId & {loader: Loader}) {
  const [selected, setSelected] = useState<TabId>('overview');
  const championship = useChampionship(championshipId);
  const {scroll, listProps} = useEntityScroll();
  const headerSize = useSharedValue({width: 0, height: 0});

  const getTabProps = (id: TabId) => ({championshipId, isShown: selected === id});
  const teams = useTeamsTab(getTabProps('teams'));
  const matches = useMatchesTab(getTabProps('matches'));
  const bracket = useBracketTab(getTabProps('bracket'));
  const results = useResultsTab(getTabProps('results'));
  const rules = useRulesTab(getTabProps('rules'));

  const overview: TabContent = {
    request: treatNotFoundAsGone(loader.championshipRequest),
    header: championship && <Overview championship={championship} onSelectTab={setSelected} />,
    placeholder: championship ? null : undefined,
  };
  // The other tabs need the tournament for their requests, so show the overview until it has
  // loaded.
  const tab = championship
    ? {overview, teams, matches, bracket, results, rules}[selected]
    : overview;

  const podium = usePodiumPlace({championshipId});
  const {subscription} = useTournamentEntry(championshipId);
  const currentRounds = Object.values(championship?.groups ?? {}).map(
    group => group?.currentRoundNumber,
  );
  // When this string changes, the data of the tabs might be outdated.
  const version = `${championship?.status} ${subscription?.id} ${tab.shouldRefetchAfterRound ? currentRounds : ''}`;
  const shownTabId = tab === overview ? 'overview' : selected;
  const markOtherTabsOutdated = useRefetchOutdatedTab(shownTabId, version, tab.request);

  const revalidateTabAndPodium: LoadingState['revalidate'] = options => {
    podium.revalidate(options);
    markOtherTabsOutdated();
    tab.request.revalidate(options);
  };
  useBackgroundRefetch(revalidateTabAndPodium);
  // When the player returns to this screen, refetch the shown tab, because the player might have
  // finished a match. Don't refetch the teams, because a large tournament has so many pages that
  // reloading them would block the screen.
  useRefetchOnFocus(
    options => tab !== teams && tab.shouldRefetchAfterRound && tab.request.revalidate(options),
  );

  const request: LoadingState = {
    ...tab.request,
    // Keep showing the overview if a refetch fails.
    ...(tab === overview && championship && {error: undefined}),
    isRevalidating: loader.isRevalidating || isFetching(tab.request),
    revalidate(options) {
      loader.revalidateTournament(options);
      revalidateTabAndPodium(options);
    },
  };

  const retry = () => loader.revalidateTournament({force: true});
  const header = (
    <>
      <View onLayout={({nativeEvent}) => headerSize.set(nativeEvent.layout)}>
        <ChampionshipHeader
          championshipId={championshipId}
          scroll={scroll}
          isLoading={loader.isLoadingTournament}
          isEntryLoading={loader.isEntryLoading}
          place={podium.place}
          onRetry={championship && loader.hasEntryError ? retry : undefined}
        />
        <HeaderNavBar championshipId={championshipId} selected={selected} onSelect={setSelected} />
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
      rightSlot={fadeStyle => (
        <TournamentActionSheet championshipId={championshipId} fadeStyle={fadeStyle} />
      )}
    >
      <AsyncList
        {...listProps}
        {...(tab.canInsertRows && KEEP_SCROLL_POSITION)}
        testID="championship"
        request={request}
        data={tab.rows}
        empty={tab.empty}
        placeholder={tab.placeholder}
        rowInset={0}
        keyExtractor={getRowKey}
        getItemType={getRowKind}
        renderItem={renderRow}
        ListHeaderComponent={header}
      />
      {tab.columns && (
        <PinnedColumns scroll={scroll} headerSize={headerSize}>
          {tab.columns}
        </PinnedColumns>
      )}
    </EntityPage>
  );
}
