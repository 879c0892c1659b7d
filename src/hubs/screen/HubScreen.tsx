/*
 * Shows the page of one hub and decides what the visitor sees from the result of `useHub`. Members
 * get tabs, a menu and a chat drawer, non-members get a join button above the rules, and a hub
 * that is gone gets its own page. While the membership is unknown, neither group's content
 * appears. The selected tab also decides whether the leaderboard is requested and which request
 * drives the loading and error states of the list.
 */
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {useSharedValue} from 'react-native-reanimated';
import {HubChatDrawer} from '#/chat/screens/drawer/HubChatDrawer';
import type {Hub} from '#/hubs/data/hub/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {AsyncList} from '#/ui/async/AsyncList';
import {combineRequests} from '#/ui/async/loadingState';
import {EntityButtons} from '#/ui/entity/EntityButtons';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {EntityTabs} from '#/ui/entity/EntityTabs';
import {GonePage} from '#/ui/entity/GonePage';
import {JoinHubButton} from '../joining/JoinHubButton';
import {LeaderboardPickers} from '../leaderboard/LeaderboardPickers';
import {RankingRow, RankingsHeader} from '../leaderboard/Rankings';
import {useHubLeaderboard} from '../leaderboard/useHubLeaderboard';
import {Play} from '../play/Play';
import {Rules} from '../rules/Rules';
import {HubHead} from './HubHead';
import {HubMenu} from './HubMenu';
import {useHub} from './useHub';

/**
 * These IDs are also keys of `sharedMessages`, which supplies the tab labels, so a new tab needs a
 * message with the same name.
 */
type TabId = 'play' | 'leaderboard' | 'rules';

/** Only this game has a "Play" tab, because the others don't run on phones. */
const PLAYABLE_GAME = 'pubgmobile';

/**
 * The first entry is the default tab: "play" for the playable game and "leaderboard" for others.
 * Without a game, for example before the hub has loaded, there are no tabs.
 */
function getTabs(game?: string): TabId[] {
  if (!game) return [];
  return game === PLAYABLE_GAME ? ['play', 'leaderboard', 'rules'] : ['leaderboard', 'rules'];
}

/**
 * The key remounts the page when the ID changes, so that the selected tab of one hub doesn't carry
 * over to the next.
 */
export const HubScreen = ({route: {params}}: ScreenProps<'Hub'>) => (
  <HubPage key={params.id} hubId={params.id} title={params.title} />
);

const NonMemberContent = ({hubId, hub}: {hubId: string; hub: Hub}) => (
  <>
    <EntityButtons>
      <JoinHubButton hubId={hubId} />
    </EntityButtons>
    <Rules hub={hub} />
  </>
);

/**
 * The whole page is a single list. Its rows are the rankings of the "Leaderboard" tab, and the
 * content of the other tabs is part of the list's header.
 */
function HubPage({hubId, title}: {hubId: string; title?: string}) {
  const {formatMessage} = useIntl();
  const {scroll, listProps} = useEntityScroll();
  // Shared by the header and all rows of the rankings, so that they use the same horizontal
  // position.
  const horizontalOffset = useSharedValue(0);
  const {hub, isMember, isNonMember, isGone, request: hubRequest} = useHub(hubId);
  const [selectedTab, setSelectedTab] = useState<TabId>();
  const tabs = isMember ? getTabs(hub?.game) : [];
  // `selectedTab` stays undefined until the player picks a tab. Falling back to the first one also
  // covers a selection that is no longer in the list, for example "play" after the hub's game has
  // changed.
  const tab = tabs.find(id => id === selectedTab) ?? tabs[0];
  const isLeaderboardShown = tab === 'leaderboard';
  // Without a hub ID, the hook has no leaderboard to load, so the other tabs don't request one. It
  // must stay above the early return, because React needs the same hooks in each render.
  const leaderboard = useHubLeaderboard(isLeaderboardShown ? hubId : undefined);
  if (isGone) return <GonePage scroll={scroll} />;

  // The hub alone isn't enough. Until the membership is known, both flags are false, and the page
  // wouldn't know whether to show tabs or the join button.
  const isHubLoaded = Boolean(hub) && (isMember || isNonMember);
  // Once the hub is loaded, its content stays visible even if a later request fails.
  const hubError = isHubLoaded ? undefined : hubRequest.error;
  // The list reports the state of what is visible: the leaderboard's request on its own tab, and
  // the hub's request otherwise.
  const tabRequest = isLeaderboardShown
    ? leaderboard.request
    : {isLoading: hubRequest.isLoading, error: hubError};
  // Pulling down any tab refreshes the whole page.
  const {isRevalidating, revalidate} = combineRequests(hubRequest, leaderboard.request);

  const header = (
    <>
      <HubHead hub={hub} scroll={scroll} />
      {hub && isNonMember && <NonMemberContent hubId={hubId} hub={hub} />}
      {tab && (
        <EntityTabs
          tabs={tabs.map(id => ({id, label: formatMessage(sharedMessages[id])}))}
          selected={tab}
          onSelect={setSelectedTab}
        />
      )}
      {tab === 'play' && <Play hubId={hubId} />}
      {tab === 'rules' && hub && <Rules hub={hub} />}
      {isLeaderboardShown && <LeaderboardPickers {...leaderboard} />}
      {leaderboard.rankings.length > 0 && (
        <RankingsHeader offset={horizontalOffset} ownRanking={leaderboard.ownRanking} />
      )}
    </>
  );
  // Outside the "Leaderboard" tab, the list has no rows of its own once the hub is loaded. A
  // `null` placeholder and no `empty` text keep it from adding anything below the header, whereas
  // `undefined` leaves the choice of placeholder to `AsyncList`.
  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={hub?.name ?? title}
      rightSlot={fadeStyle => isMember && hub && <HubMenu hub={hub} fadeStyle={fadeStyle} />}
      drawer={isMember && <HubChatDrawer hubId={hubId} />}
    >
      <AsyncList
        {...listProps}
        testID="hub"
        request={{...tabRequest, isRevalidating, revalidate}}
        data={leaderboard.rankings}
        keyExtractor={({id}) => id}
        renderItem={({item}) => <RankingRow offset={horizontalOffset} ranking={item} />}
        rowInset={0}
        onEndReachedThreshold={0.5}
        empty={
          isLeaderboardShown
            ? {title: formatMessage(sharedMessages.noDataAvailableForThisLeaderboard)}
            : undefined
        }
        placeholder={isHubLoaded && !isLeaderboardShown ? null : undefined}
        ListHeaderComponent={header}
      />
    </EntityPage>
  );
}
