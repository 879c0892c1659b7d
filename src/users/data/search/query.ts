/**
 * Holds search constants and checks whether a query is long enough.
 */
export const SOLR_TYPES = {
  PLAYER: 'player',
  TEAM: 'team',
  HUB: 'hub',
  TOURNAMENT: 'tournament',
  ORGANIZER: 'organizer',
  FRIEND: 'friend',
} as const;
export const SEARCH_MAX_DEFAULT = 20;
export const MINIMUM_QUERY_LENGTH = 2;

/**
 * Outer spaces don't count: ' a ' has length 1 and is rejected.
 */
export const isQueryLengthValid = (query: string): boolean =>
  query.trim().length >= MINIMUM_QUERY_LENGTH;
