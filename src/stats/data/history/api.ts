import {DateTime} from 'luxon';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const history = zelvanApi.createEndpoint('/match-history');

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

// In Western digits and months, whatever language the app speaks.
const toMinute = (ms: number) =>
  DateTime.fromMillis(ms, {
    locale: 'en-US',
    numberingSystem: 'latn',
    outputCalendar: 'gregory',
  }).toFormat("yyyy-MM-dd'T'HH:mm:00ZZZ");

export const getMatchHistory = (
  playerId: string,
  {gameIds, from, to, ...query}: HistoryQuery = {},
) =>
  history.get(`/v5/players/${encodePathSegment(playerId)}/history/`, {
    params: {
      ...query,
      playerId,
      gameIds: gameIds?.length ? gameIds.join(',') : undefined,
      from: from && toMinute(from.getTime()),
      to: to && toMinute(to.getTime()),
    },
  });

export const getMatchHistoryByCompetition = (params: CompetitionQuery) =>
  history.get('/v4/matches/competition', {params});
