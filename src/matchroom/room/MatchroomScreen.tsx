/*
 * Puts a match room together from a collapsing header, a scrollable body or scoreboard, and the
 * chat. `useLiveMatch` fills the store and returns just a loading state, while the parts of the
 * screen select their data by match id. The scroll offset drives the collapse of the header, whose
 * total height in turn sets the padding above the content. Finished matches with game stats also
 * get tabs, and their stats are requested when the scoreboard is opened.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import Animated, {
  useAnimatedScrollHandler,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated';
import type {RootState} from '#/app/rootReducer';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectMatch, selectMatchIsBye, selectMatchState} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGetMatchStats} from '#/stats/data/matchStats/hooks';
import {selectMatchStats} from '#/stats/data/matchStats/selectors';
import {ContentFallback} from '#/ui/async/AsyncContent';
import {combineRequests, isFetching, refetch} from '#/ui/async/loadingState';
import {SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import {useRefreshControl} from '#/ui/states/useRefreshControl';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import styled from '#/ui/theme/styled';
import {MatchroomAdminCalled} from '../admin/MatchroomAdminCalled';
import {
  getCollapseProgress,
  getContentInset,
  HEADER_SIZE,
  useTabsHeight,
} from '../header/headerCollapse';
import {MatchroomBanner} from '../header/MatchroomBanner';
import {MatchroomHeader} from '../header/MatchroomHeader';
import {TwoFactionHeader} from '../header/TwoFactionHeader';
import {MatchroomScoreboard} from '../scoreboard/MatchroomScoreboard';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';
import {MatchroomBody} from './MatchroomBody';
import {MatchroomChat} from './MatchroomChat';
import {BodyPlaceholder, FactionsPlaceholder} from './RoomPlaceholder';
import {useLiveMatch} from './useLiveMatch';

/**
 * Each name is also the key of the tab's title in `sharedMessages`.
 */
const TABS = ['overview', 'scoreboard'] as const;

/** Clips the collapsing header, which would otherwise slide over the phone's status bar. */
const ClippedContainer = styled.View`
  flex: 1;
  overflow: hidden;
`;
const HorizontalPadding = styled.View`
  padding: 0 ${SCREEN_PADDING}px;
`;

/** Stats are only available for finished matches whose result was reported by the game. */
function selectHasScoreboard(state: RootState, args: WithMatchId): boolean {
  // A match that isn't loaded yet gives false, so the tabs can't appear before it is known to be
  // finished.
  const match = selectMatch(state, args);
  return (
    match?.state === MatchState.Finished && !match.manualResult && !selectMatchIsBye(state, args)
  );
}

/**
 * `Matchroom` passes the match id as the key, so the selected tab, the banner height and the
 * scroll offset start afresh when another match is opened.
 */
function MatchroomContent({matchId, userId}: WithMatchId & {userId?: string}) {
  const {formatMessage} = useIntl();
  const matchRequest = useLiveMatch(matchId);
  // This looks at the store instead of the request. A failed refetch therefore doesn't bring back
  // the fallback while the match is still there.
  const isMatchLoaded = useMatchSelector(selectMatchState, matchId) !== undefined;
  const hasScoreboard = useMatchSelector(selectHasScoreboard, matchId);
  const [tab, setTab] = useState<(typeof TABS)[number]>('overview');
  // Check both, because `tab` keeps its value if the match stops qualifying, for example when it
  // gets a manual result. The tabs are hidden then, and the player couldn't return to the
  // overview.
  const isScoreboardShown = hasScoreboard && tab === 'scoreboard';
  const hasStats = Boolean(useMatchSelector(selectMatchStats, matchId)?.length);
  // The stats might become available some time after the match, so always refetch an empty list.
  const stats = useGetMatchStats(() => ({matchId: skipIfMissing(isScoreboardShown && matchId)}), {
    staleTime: hasStats ? undefined : 0,
  });
  // Combined, so that one pull refreshes the match, its tickets and the opened stats, and the
  // indicator stays until they are fetched.
  const request = combineRequests(matchRequest, stats);
  // The height of the banner is only known after its layout, so it starts at 0 and
  // `onFooterLayout` corrects it.
  const [bannerHeight, setBannerHeight] = useState(0);
  const paddingBottom = useBottomPadding();

  const tabsHeight = useTabsHeight();
  // With a banner of 40 and no scoreboard, this is `HEADER_SIZE + 40`. The height of the tabs is
  // added once the match has a scoreboard.
  const headerHeight = HEADER_SIZE + bannerHeight + (hasScoreboard ? tabsHeight : 0);
  const scrollOffset = useSharedValue(0);
  // This runs on the UI thread and writes a shared value, so scrolling moves the header without
  // rendering React.
  const onScroll = useAnimatedScrollHandler(({contentOffset}) => scrollOffset.set(contentOffset.y));
  const progress = useDerivedValue(() => getCollapseProgress(scrollOffset.value, headerHeight));

  // The header is drawn over the scroll view, so the content and the refresh indicator both have
  // to start below it.
  const paddingTop = getContentInset(headerHeight);
  const {refreshControl} = useRefreshControl({
    onRevalidate: () => refetch(request),
    isRevalidatingData: isFetching(request),
    progressViewOffset: paddingTop,
  });
  const navItems = TABS.map(type => ({
    type,
    title: formatMessage(sharedMessages[type]),
    selected: type === tab,
    onPress: () => setTab(type),
  }));

  return (
    <OptimizedSafeAreaView disableBottomSafeArea style={{flex: 1}}>
      <ClippedContainer>
        <Animated.ScrollView
          onScroll={onScroll}
          scrollEventThrottle={16}
          refreshControl={refreshControl}
          contentContainerStyle={{flexGrow: 1, paddingTop, paddingBottom}}
        >
          <HorizontalPadding>
            <MatchroomAdminCalled matchId={matchId} />
            {!isMatchLoaded && (
              <ContentFallback request={request} placeholder={<BodyPlaceholder />} />
            )}
            {!isScoreboardShown && <MatchroomBody matchId={matchId} />}
          </HorizontalPadding>
          {isScoreboardShown && <MatchroomScoreboard matchId={matchId} />}
        </Animated.ScrollView>
        <MatchroomHeader
          progress={progress}
          navItems={hasScoreboard ? navItems : undefined}
          footer={<MatchroomBanner matchId={matchId} />}
          onFooterLayout={({nativeEvent}) => setBannerHeight(nativeEvent.layout.height)}
        >
          {!isMatchLoaded && isFetching(request) ? (
            <FactionsPlaceholder />
          ) : (
            <TwoFactionHeader matchId={matchId} userId={userId} progress={progress} />
          )}
        </MatchroomHeader>
      </ClippedContainer>
      {isMatchLoaded && <MatchroomChat matchId={matchId} />}
    </OptimizedSafeAreaView>
  );
}

/** Guides players through a match, from the forming of the teams to the scoreboard. */
export const Matchroom = ({route: {params}}: ScreenProps<'Matchroom'>) => (
  <MatchroomContent key={params.matchId} matchId={params.matchId} userId={params.userId} />
);
