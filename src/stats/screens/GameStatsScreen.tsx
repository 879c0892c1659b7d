import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useReadAgain} from '#/core/device/useReadAgain';
import {RequestStatus, useApiModule} from '#/core/legacyRequests/useApiModule';
import {need} from '#/core/requests/requestArgsHooks';
import {useGetUserLeagues} from '#/hubs/data/leagues/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {ROW_INSET} from '#/ui/loaded/edges';
import {Loaded} from '#/ui/loaded/Loaded';
import {LoadedPage} from '#/ui/loaded/LoadedPage';
import {loadingAll, noneIfNotFound} from '#/ui/loaded/loading';
import {useGetUser, useGetUserByNickname} from '#/users/data/user/hooks';
import {useGetGameStatsConfig} from '../data/config/hooks';
import {fetchMatchHistoryUserStatsRequest} from '../data/legacyRequests';
import {useGetUserGameStats} from '../data/userStats/hooks';
import {useUserMatchHistory} from '../history/useUserMatchHistory';
import {
  GameStatsLeague,
  GameStatsMaps,
  GameStatsPerformance,
  GameStatsRecentResults,
  GameStatsSkillLevel,
  GameStatsSummary,
  type Subject,
} from './sections';
import {useStatSeries} from './useStatSeries';

const RECENT_MATCHES = 30;

function useGameStats({id: userId, gameId}: Subject) {
  const user = useGetUser({userId});
  const config = useGetGameStatsConfig({gameId});
  const stats = useGetUserGameStats({userId, gameId});
  const leagues = useGetUserLeagues({userId});
  const history = useUserMatchHistory({
    userId,
    gameIds: [gameId],
    revalidateOnAppStateChange: false,
    revalidateOnLiveMatchEnd: false,
  });

  // Opened without a network, these show nothing, and no frame of theirs asks again.
  useReadAgain(options => {
    for (const part of [user, leagues, history]) {
      if (part.error || part.isLoading) part.revalidate(options);
    }
  });

  const [send, status, error] = useApiModule(fetchMatchHistoryUserStatsRequest);
  const revalidate = () => send(userId, {gameId, size: RECENT_MATCHES, page: 0});
  const load = useEffectEvent(revalidate);
  useEffect(() => void load(), []);
  const byMatch = {
    isLoading: status === RequestStatus.Requesting,
    error,
    revalidate,
    data: useStatSeries(userId, gameId, ''),
  };

  // A game may have any of these or none.
  const optional = {
    config: {...config, ...noneIfNotFound(config)},
    stats: {...stats, ...noneIfNotFound(stats)},
    byMatch: {...byMatch, ...noneIfNotFound(byMatch)},
  };
  return {
    ...optional,
    loading: loadingAll(
      user,
      ...Object.values(optional),
      ...[history, leagues].map(noneIfNotFound),
    ),
    userMatches: history.data,
  };
}

function Sections(subject: Subject) {
  const {loading, config, stats, byMatch, userMatches} = useGameStats(subject);
  // Each section shows what is held, whatever became of the other requests.
  return (
    <LoadedPage testID="GameStats" loading={loading} data={subject}>
      {() => (
        <>
          <View style={{paddingHorizontal: ROW_INSET}}>
            <GameStatsSkillLevel {...subject} />
            <GameStatsLeague {...subject} />
          </View>
          <Loaded loading={config} data={config.data}>
            {() => (
              <>
                <GameStatsSummary {...subject} loading={stats} />
                <GameStatsPerformance {...subject} loading={byMatch} />
                <GameStatsMaps {...subject} />
              </>
            )}
          </Loaded>
          <GameStatsRecentResults {...subject} userMatches={userMatches} />
        </>
      )}
    </LoadedPage>
  );
}

/** A player's stats in one game. A link names the player by nickname. */
export function GameStats({route}: ScreenProps<'GameStats'>) {
  const {id, nickname, gameId, label = ''} = route.params;
  const named = useGetUserByNickname(() => ({nickname: need(!id && nickname)}));
  const {formatMessage} = useIntl();
  return (
    <Loaded
      loading={noneIfNotFound(named)}
      data={id ?? named.data?.guid}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    >
      {userId => <Sections key={`${gameId}/${userId}`} id={userId} gameId={gameId} label={label} />}
    </Loaded>
  );
}
