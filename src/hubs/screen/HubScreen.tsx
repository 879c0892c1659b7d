import {useState} from 'react';
import {useIntl} from 'react-intl';
import {useSharedValue} from 'react-native-reanimated';
import {HubChatDrawer} from '#/chat/screens/drawer/HubChatDrawer';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {AsyncList} from '#/ui/async/AsyncList';
import {isFetching, type LoadingState} from '#/ui/async/loadingState';
import {EntityButtons} from '#/ui/entity/EntityButtons';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {EntityTabs} from '#/ui/entity/EntityTabs';
import {JoinHubButton} from '../joining/JoinHubButton';
import {LeaderboardPickers} from '../leaderboard/LeaderboardPickers';
import {RankingRow, RankingsHeader} from '../leaderboard/Rankings';
import {useHubLeaderboard} from '../leaderboard/useHubLeaderboard';
import {Play} from '../play/Play';
import {Rules} from '../rules/Rules';
import {HubHead} from './HubHead';
import {HubMenu} from './HubMenu';
import {useHub} from './useHub';

type TabId = 'play' | 'leaderboard' | 'rules';

/** Only a game that runs on the phone can be queued for from it. */
const PLAYABLE_GAME = 'pubgmobile';

function tabsOf(game?: string): TabId[] {
  if (!game) return [];
  return game === PLAYABLE_GAME ? ['play', 'leaderboard', 'rules'] : ['leaderboard', 'rules'];
}

export const HubScreen = ({route: {params}}: ScreenProps<'Hub'>) => (
  <Page key={params.id} hubId={params.id} title={params.title} />
);

/** The page is one list, whose rows are the rankings. */
function Page({hubId, title}: {hubId: string; title?: string}) {
  const {formatMessage} = useIntl();
  const {scroll, listProps} = useEntityScroll();
  const sideways = useSharedValue(0);
  const {hub, isMember, isOutsider, loading: page} = useHub(hubId);
  const [chosen, choose] = useState<TabId>();
  const tabs = isMember ? tabsOf(hub?.game) : [];
  const tab = tabs.find(id => id === chosen) ?? tabs[0];
  const showsBoard = tab === 'leaderboard';
  const board = useHubLeaderboard(showsBoard ? hubId : undefined);

  const isKnown = Boolean(hub) && (isMember || isOutsider);
  const loading: LoadingState = {
    ...(showsBoard
      ? board.loading
      : {isLoading: page.isLoading, error: isKnown ? undefined : page.error}),
    isRevalidating: isFetching(page) || isFetching(board.loading),
    revalidate(options) {
      page.revalidate(options);
      board.loading.revalidate(options);
    },
  };

  const header = (
    <>
      <HubHead hub={hub} scroll={scroll} />
      {hub && isOutsider && (
        <>
          <EntityButtons>
            <JoinHubButton hubId={hubId} />
          </EntityButtons>
          <Rules hub={hub} />
        </>
      )}
      {tab && (
        <EntityTabs
          tabs={tabs.map(id => ({id, label: formatMessage(sharedMessages[id])}))}
          selected={tab}
          onSelect={choose}
        />
      )}
      {tab === 'play' && <Play hubId={hubId} />}
      {tab === 'rules' && hub && <Rules hub={hub} />}
      {showsBoard && <LeaderboardPickers {...board} />}
      {board.rankings.length > 0 && (
        <RankingsHeader offset={sideways} ownRanking={board.ownRanking} />
      )}
    </>
  );
  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={hub?.name ?? title}
      rightSlot={fading => isMember && hub && <HubMenu hub={hub} fading={fading} />}
      drawer={isMember && <HubChatDrawer hubId={hubId} />}
    >
      <AsyncList
        {...listProps}
        testID="hub"
        loading={loading}
        data={board.rankings}
        keyExtractor={({id}) => id}
        renderItem={({item}) => <RankingRow offset={sideways} ranking={item} />}
        rowInset={0}
        onEndReachedThreshold={0.5}
        empty={
          showsBoard
            ? {title: formatMessage(sharedMessages.noDataAvailableForThisLeaderboard)}
            : undefined
        }
        placeholder={isKnown && !showsBoard ? null : undefined}
        ListHeaderComponent={header}
      />
    </EntityPage>
  );
}
