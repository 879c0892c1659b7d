import {GROUP_STATES} from '#/matchmaking/data/match/constants';
import type {Match, MatchState} from '#/matchmaking/data/match/types';
import {TOURNAMENT_CONSTANTS} from '#/tournaments/data/championship/constants/tournamentConstants';
import type {Championship} from '#/tournaments/data/championship/types';
import type {TournamentMatchesFilter} from '#/tournaments/data/filters/types';
import {findBrackets, getNumberedGroups} from '#/tournaments/data/rounds/brackets';

export const PHASES = ['upcoming', 'ongoing', 'past'] as const;
export type MatchPhase = (typeof PHASES)[number];

const {FUTURE_STATES, LIVE_STATES, FINISHED_STATES, UNLISTED_STATES} = GROUP_STATES;

export const STATES_BY_PHASE: Record<MatchPhase, readonly MatchState[]> = {
  upcoming: FUTURE_STATES,
  ongoing: ['CHECK_IN', ...LIVE_STATES],
  past: [...FINISHED_STATES, ...UNLISTED_STATES],
};

/** Returns which matches are shown until the player chooses a filter. */
export function getDefaultPhase(status = ''): MatchPhase | undefined {
  const {ONGOING_STAGES, UPCOMING_STAGES, FINISHED_STAGES} = TOURNAMENT_CONSTANTS;
  if (ONGOING_STAGES.includes(status)) return 'ongoing';
  if (UPCOMING_STAGES.includes(status) || status === 'scheduling') return 'upcoming';
  return FINISHED_STAGES.includes(status) ? 'past' : undefined;
}

/**
 * The match filters of one tournament page. Without a `state`, the tournament's status decides
 * which matches are shown.
 */
export interface Filters {
  applied: TournamentMatchesFilter;
  /** The selection in the filter sheet before it is applied. Undefined if the sheet is closed. */
  pending?: TournamentMatchesFilter;
}

/** What the player has done in the filter sheet or with the buttons above the matches. */
export type FilterEvent =
  | {type: 'opened' | 'dismissed' | 'applied' | 'cleared'}
  | {type: 'changed'; change: TournamentMatchesFilter}
  | {type: 'phaseChosen'; phase: MatchPhase};

export function filtersReducer({applied, pending}: Filters, event: FilterEvent): Filters {
  switch (event.type) {
    case 'opened':
      return {applied, pending: applied};
    case 'changed':
      return {applied, pending: pending && {...pending, ...event.change}};
    case 'dismissed':
      return {applied};
    case 'applied':
      return {applied: pending ?? applied};
    case 'cleared':
      return {applied: {}};
    case 'phaseChosen':
      return {applied: {...applied, state: event.phase}};
  }
}

export const isSameFilter = (a: TournamentMatchesFilter, b: TournamentMatchesFilter): boolean =>
  a.state === b.state &&
  a.round === b.round &&
  a.group === b.group &&
  !a.showMyMatches === !b.showMyMatches;

/**
 * Returns the groups by which matches can be filtered. A single bracket is left out, because it
 * would contain all matches.
 */
export function getFilterGroups(groups: Championship['groups']) {
  const numberedGroups = getNumberedGroups(groups);
  // Only brackets have a `type`.
  const areBrackets = Boolean(numberedGroups[0]?.type);
  if (!areBrackets)
    return {areBrackets, groups: numberedGroups.map(({number}) => ({number, name: undefined}))};
  return {areBrackets, groups: numberedGroups.length > 1 ? findBrackets(groups) : []};
}

/**
 * Sorts matches into sections by their round or group, highest number first. Matches without a
 * round or group are left out.
 */
export function groupMatches(matches: readonly Match[], by: 'round' | 'group') {
  const sections = new Map<string | number, Match[]>();
  for (const match of matches) {
    const key = match.entityCustom?.[by];
    if (key) sections.set(key, [...(sections.get(key) ?? []), match]);
  }
  return [...sections].sort(([a], [b]) => Number(b) - Number(a));
}
