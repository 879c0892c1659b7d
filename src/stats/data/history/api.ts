import {DateTime} from 'luxon';
import {pathSegment} from '#/core/rest/pathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import {IN_MILLISECONDS} from '#/core/time/units';

const history = zelvanApi.createEndpoint('/match-history');

const {ONE_MINUTE} = IN_MILLISECONDS;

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
  history.get(`/v5/players/${pathSegment(playerId)}/history/`, {
    params: {
      ...query,
      playerId,
      gameIds: gameIds?.length ? gameIds.join(',') : undefined,
      from: from && toMinute(from.getTime()),
      // Rounded down, it would lie before a match that has just ended.
      to: to && toMinute(Math.ceil(to.getTime() / ONE_MINUTE) * ONE_MINUTE),
    },
  });

export const getMatchHistoryByCompetition = (params: CompetitionQuery) =>
  history.get('/v4/matches/competition', {params});
