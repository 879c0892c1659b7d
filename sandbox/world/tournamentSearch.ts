import {byName, type Found, found} from './search';
import type {Status} from './tournaments/seeds';
import type {Tournament} from './tournaments/tournament';
import type {World} from './world';

/** What the search calls each phase. */
const PHASES: Record<Status, string> = {
  created: 'upcoming',
  join: 'upcoming',
  checkin: 'upcoming',
  seeding: 'upcoming',
  started: 'ongoing',
  finished: 'finished',
  cancelled: 'finished',
};

const isJoinable = ({isOpen, count, seed}: Tournament) => isOpen && count < seed.slots;

/** A filter that is absent lets everything through, an empty one nothing. */
function passes(world: World, tournament: Tournament, filter: URLSearchParams): boolean {
  const {seed, mode, status} = tournament;
  const {minSkillLevel = 1, maxSkillLevel = 10} = seed.checks ?? {};
  const allows = (name: string, value: string) =>
    (filter.get(name) ?? value).split(',').includes(value);
  const skill = Number(filter.get('skill'));
  return (
    allows('game', seed.game) &&
    allows('region', seed.region) &&
    allows('status', PHASES[status]) &&
    allows('format', seed.type) &&
    allows('gameMode', mode.modeName) &&
    allows('join', 'public') &&
    allows('organizer.id', seed.organizerId) &&
    allows('organizer.partner', String(world.organizers.get(seed.organizerId).partner)) &&
    (filter.get('joinableOnly') !== 'true' ||
      PHASES[status] !== 'upcoming' ||
      isJoinable(tournament)) &&
    (!skill || (skill >= minSkillLevel && skill <= maxSkillLevel))
  );
}

export function findTournaments(world: World, text: string, filter = new URLSearchParams()): Found {
  const direction = filter.get('sort')?.startsWith('-') ? -1 : 1;
  const matching = byName(world.tournaments.all(), ({seed}) => seed.name, text).filter(tournament =>
    passes(world, tournament, filter),
  );
  if (filter.has('sort')) matching.sort((a, b) => direction * (a.start - b.start));
  return found(matching, ({id, seed, mode, status, start, count, record}) => ({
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
    number_of_players_joined: count,
  }));
}

/** What partners run and can still be joined, the soonest first. */
export function featuredTournaments(world: World, query: URLSearchParams) {
  const filter = new URLSearchParams([...query, ['organizer.partner', 'true']]);
  return world.tournaments
    .all()
    .filter(tournament => isJoinable(tournament) && passes(world, tournament, filter))
    .sort((a, b) => a.start - b.start)
    .map(({id, seed, start, count}) => ({
      id,
      name: seed.name,
      starts_at: new Date(start).toISOString(),
      featuring_image: world.pictures.cover(seed),
      slots: seed.slots,
      number_of_members: count,
    }));
}
