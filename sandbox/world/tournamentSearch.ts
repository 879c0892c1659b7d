/*
 * Answers tournament searches and the list of featured tournaments from the world's tournaments.
 * Both run them through the same filter function, which reads its conditions from URL parameters,
 * and then shape the matches into their own response format. A text search sorts only on request,
 * while the featured list is always ordered by start.
 */
import {createSearchResult, type SearchResult, searchByName} from './search';
import type {TournamentStatus} from './tournaments/seeds';
import type {Tournament} from './tournaments/tournament';
import type {World} from './world';

/** The search service's name for each tournament status. */
const PHASES: Record<TournamentStatus, string> = {
  created: 'upcoming',
  join: 'upcoming',
  checkin: 'upcoming',
  seeding: 'upcoming',
  started: 'ongoing',
  finished: 'finished',
  cancelled: 'finished',
};

/**
 * Needs a free slot as well as an open tournament: with 16 slots, 15 entries still pass and 16
 * don't.
 */
const isJoinable = ({isOpen, entryCount, seed}: Tournament) => isOpen && entryCount < seed.slots;

/** Whether a tournament passes all filters. A missing filter accepts all, an empty filter none. */
function matchesFilter(world: World, tournament: Tournament, filter: URLSearchParams): boolean {
  const {seed, mode, status} = tournament;
  // A tournament without skill limits accepts the full range from 1 to 10, and one with a single
  // limit gets the default for the other.
  const {minSkillLevel = 1, maxSkillLevel = 10} = seed.checks ?? {};
  // A filter may list several values separated by commas, and one match is enough:
  // "upcoming,ongoing" accepts both phases.
  const isAllowed = (name: string, value: string) =>
    (filter.get(name) ?? value).split(',').includes(value);
  // A missing filter gives 0 and text that isn't a number gives NaN. Both are falsy, so the skill
  // check below is skipped.
  const skill = Number(filter.get('skill'));
  // `joinableOnly` restricts only upcoming tournaments, so ongoing and finished ones still pass
  // it. Each tournament counts as public, which means that a `join` filter without "public" finds
  // nothing.
  return (
    isAllowed('game', seed.game) &&
    isAllowed('region', seed.region) &&
    isAllowed('status', PHASES[status]) &&
    isAllowed('format', seed.type) &&
    isAllowed('gameMode', mode.modeName) &&
    isAllowed('join', 'public') &&
    isAllowed('organizer.id', seed.organizerId) &&
    isAllowed('organizer.partner', String(world.organizers.get(seed.organizerId).partner)) &&
    (filter.get('joinableOnly') !== 'true' ||
      PHASES[status] !== 'upcoming' ||
      isJoinable(tournament)) &&
    (!skill || (skill >= minSkillLevel && skill <= maxSkillLevel))
  );
}

export function findTournaments(
  world: World,
  text: string,
  filter = new URLSearchParams(),
): SearchResult {
  // Only the leading minus matters. Whatever field the parameter names, the sort below compares
  // start times, and "-" puts the latest first.
  const direction = filter.get('sort')?.startsWith('-') ? -1 : 1;
  const matchingTournaments = searchByName(
    world.tournaments.getAllTournaments(),
    ({seed}) => seed.name,
    text,
  ).filter(tournament => matchesFilter(world, tournament, filter));
  // Without a sort parameter, the order that `searchByName` returned is kept.
  if (filter.has('sort')) matchingTournaments.sort((a, b) => direction * (a.start - b.start));
  return createSearchResult(
    matchingTournaments,
    ({id, seed, mode, status, start, entryCount, record}) => ({
      id,
      guid: id,
      name: seed.name,
      avatar: record.avatar,
      game: seed.game,
      type: seed.type,
      status,
      startEpoch: start,
      prizes: [{type: 'points', amount: record.prizeConfiguration.zelvanPoints}],
      game_mode_label: mode.modeName,
      number_of_players: seed.slots,
      number_of_players_joined: entryCount,
    }),
  );
}

/** Returns the tournaments of partners that players can still join, earliest start first. */
export function getFeaturedTournaments(world: World, query: URLSearchParams) {
  const filter = new URLSearchParams([...query, ['organizer.partner', 'true']]);
  return world.tournaments
    .getAllTournaments()
    .filter(tournament => isJoinable(tournament) && matchesFilter(world, tournament, filter))
    .sort((a, b) => a.start - b.start)
    .map(({id, seed, start, entryCount}) => ({
      id,
      name: seed.name,
      starts_at: new Date(start).toISOString(),
      featuring_image: world.pictures.getCoverUrl(seed),
      slots: seed.slots,
      number_of_members: entryCount,
    }));
}
