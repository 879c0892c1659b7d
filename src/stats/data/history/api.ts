/*
 * Sends the requests for match histories, either of one player or of a competition. The two use
 * different versions of the service's paths.
 */
import {DateTime} from 'luxon';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const historyEndpoint = zelvanApi.createEndpoint('/match-history');

export interface HistoryQuery {
  page?: number;
  size?: number;
  gameIds?: readonly string[];
  from?: Date;
  to?: Date;
}

export interface CompetitionQuery {
  page: number;
  size: number;
  id: string;
  type: string;
  playerId?: string;
}

// The service expects Western digits and Gregorian dates, whatever language the app uses.
const formatMinute = (ms: number) =>
  DateTime.fromMillis(ms, {
    locale: 'en-US',
    numberingSystem: 'latn',
    outputCalendar: 'gregory',
  }).toFormat("yyyy-MM-dd'T'HH:mm:00ZZZ");

/**
 * Page and size pass through unchanged. The game ids "a" and "b" are sent as "a,b", and an empty
 * list is left undefined instead of being sent as an empty filter. Times are cut to the minute, so
 * 12:34:56 is sent as 12:34:00.
 */
export const getMatchHistory = (
  playerId: string,
  {gameIds, from, to, ...query}: HistoryQuery = {},
) =>
  historyEndpoint.get(`/v5/players/${encodePathSegment(playerId)}/history/`, {
    params: {
      ...query,
      playerId,
      gameIds: gameIds?.length ? gameIds.join(',') : undefined,
      from: from && formatMinute(from.getTime()),
      to: to && formatMinute(to.getTime()),
    },
  });

export const getMatchHistoryByCompetition = (params: CompetitionQuery) =>
  historyEndpoint.get('/v4/matches/competition', {params});
