import {useEffect, useEffectEvent} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {RequestStatus, useApiModule} from '#/core/legacyRequests/useApiModule';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useGetUserLeagues} from '#/hubs/data/leagues/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {AsyncScrollView} from '#/ui/async/AsyncScrollView';
import {combineRequests, treatNotFoundAsEmpty} from '#/ui/async/loadingState';
import {ROW_INSET} from '#/ui/async/screenPadding';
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
  type PlayerGame,
} from './sections';
import {useStatSeries} from './useStatSeries';

const RECENT_MATCHES = 30;

function useGameStats({id: userId, gameId}: PlayerGame) {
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

  // Retry these requests after a reconnect. No part of the page shows their errors, so nothing else
  // would retry them.
  useBackgroundRefetch(options => {
    for (const request of [user, leagues, history]) {
      if (request.error || request.isLoading) request.revalidate(options);
    }
  });

  const [sendRequest, status, error] = useApiModule(fetchMatchHistoryUserStatsRequest);
  const revalidate = () => sendRequest(userId, {gameId, size: RECENT_MATCHES, page: 0});
  const loadOnMount = useEffectEvent(revalidate);
  useEffect(() => void loadOnMount(), []);
  const matchStats = {
    isLoading: status === RequestStatus.Requesting,
    error,
    revalidate,
    // `data` is only used to check whether the player's matches are loaded, so the stat id can be
    // empty.
    data: useStatSeries(userId, gameId, ''),
  };

  // A 404 is not an error here, because some games have no stats and some players haven't played
  // yet.
  const optionalRequests = {
    config: {...config, ...treatNotFoundAsEmpty(config)},
    stats: {...stats, ...treatNotFoundAsEmpty(stats)},
    matchStats: {...matchStats, ...treatNotFoundAsEmpty(matchStats)},
  };
  return {
    ...optionalRequests,
    request: combineRequests(
      user,
      ...Object.values(optionalRequests),
      ...[history, leagues].map(treatNotFoundAsEmpty),
    ),
    userMatches: history.data,
  };
}

function GameStatsSections(playerGame: PlayerGame) {
  const {request, config, stats, matchStats, userMatches} = useGameStats(playerGame);
  // Each section shows the data that is available, even if other requests have failed.
  return (
    <AsyncScrollView testID="GameStats" request={request} data={playerGame}>
      {() => (
        <>
          <View style={{paddingHorizontal: ROW_INSET}}>
            <GameStatsSkillLevel {...playerGame} />
            <GameStatsLeague {...playerGame} />
          </View>
          <AsyncContent request={config} data={config.data}>
            {() => (
              <>
                <GameStatsSummary {...playerGame} request={stats} />
                <GameStatsPerformance {...playerGame} request={matchStats} />
                <GameStatsMaps {...playerGame} />
              </>
            )}
          </AsyncContent>
          <GameStatsRecentResults {...playerGame} userMatches={userMatches} />
        </>
      )}
    </AsyncScrollView>
  );
}

/**
 * Shows a player's stats in one game. If a link opened the screen, the route contains the player's
 * nickname instead of the id.
 */
export function GameStats({route}: ScreenProps<'GameStats'>) {
  const {id, nickname, gameId, label = ''} = route.params;
  const userByNickname = useGetUserByNickname(() => ({nickname: skipIfMissing(!id && nickname)}));
  const {formatMessage} = useIntl();
  return (
    <AsyncContent
      request={treatNotFoundAsEmpty(userByNickname)}
      data={id ?? userByNickname.data?.guid}
      empty={{title: formatMessage(sharedMessages.noResultsFound)}}
    >
      {userId => (
        <GameStatsSections key={`${gameId}/${userId}`} id={userId} gameId={gameId} label={label} />
      )}
    </AsyncContent>
  );
}
