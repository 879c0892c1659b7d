import type {UserMatch} from '#/matchmaking/data/userMatches/types';
import {clock} from '../clock';
import type {HeadlessApp} from '../headlessApp';
import type {Simulation, SimulationArea} from '../simulation';
import {headlessArea} from './headlessArea';

const SECOND_MS = 1000;
const MINUTE_MS = 60_000;
/** Longer than the simulation. */
const LONG_TIME_MS = 24 * 60 * MINUTE_MS;

const IDLE_PHONE_COUNT = 10;

/** Players have about 30 seconds to accept a match, and need some of them to react. */
const MAX_SEARCH_SECONDS = 20;
/** On average, one or two of ten phones send their slow polls within the same 5 of 30 seconds. */
const MAX_SIMULTANEOUS_POLLS = 7;
/**
 * An hour takes about 200 attempts: 93 for each of the two sockets, and some more because each new
 * access token needs a new connection to the realtime service.
 */
const MAX_CONNECTION_ATTEMPTS = 250;

/**
 * Blocks all WebSockets for an hour. Checks that the phones don't overload the platform together,
 * and still find matches in time.
 */
async function simulateBlockedSockets({
  phones,
  network,
  random,
  log,
}: Simulation<HeadlessApp>): Promise<string[]> {
  const faults: string[] = [];
  const idlePhones = phones.slice(0, IDLE_PHONE_COUNT);
  const queuedPhones = phones.slice(IDLE_PHONE_COUNT);
  const {world} = network.platform;
  const queue = world.queues.captainsQueue;
  for (const phone of phones) {
    await phone.start();
    await clock.advance(random.number(10 * SECOND_MS));
  }
  for (const {playerId} of queuedPhones)
    world.queues.join(world.getPlayer(playerId), queue, LONG_TIME_MS);
  await clock.advance(2 * MINUTE_MS);

  const failedAt = clock.now();
  /** Returns the times of an idle phone's requests, in ms since the sockets were blocked. */
  const getRequestTimes = (phone: (typeof phones)[0], path: string) =>
    network.requests
      .filter(({at, from, name}) => at >= failedAt && from === phone.name && name.includes(path))
      .map(({at}) => at - failedAt);
  network.areSocketsBlocked = true;
  for (const phone of idlePhones) phone.disconnect();
  // Half of the queued phones don't notice immediately that their connections are dead.
  for (const [i, phone] of queuedPhones.entries()) phone.disconnect(i % 2 === 0);
  const matchId = world.queues.findMatch(queue, {accept: LONG_TIME_MS, checkIn: LONG_TIME_MS});
  await clock.advance(MAX_SEARCH_SECONDS * SECOND_MS);
  for (const {name, state} of queuedPhones) {
    const shownMatches = Object.values<UserMatch>(state.userMatches.entities);
    if (!shownMatches.some(({id}) => id === matchId))
      faults.push(`${name} doesn't show a match ${MAX_SEARCH_SECONDS} s after it was found`);
  }
  const hurriedPhones = idlePhones.filter(phone => getRequestTimes(phone, '/groupByState').length);
  if (hurriedPhones.length > 0)
    faults.push(`${hurriedPhones.length} idle phones poll for matches right after the failure`);

  await clock.advance(MINUTE_MS);
  const pollTimes = idlePhones.flatMap(phone => getRequestTimes(phone, '/sessions/me')[0] ?? []);
  const countSimultaneousPolls = (start: number) =>
    pollTimes.filter(time => time >= start && time < start + 5 * SECOND_MS).length;
  const maxPolls = Math.max(...pollTimes.map(countSimultaneousPolls));
  if (pollTimes.length < IDLE_PHONE_COUNT || maxPolls > MAX_SIMULTANEOUS_POLLS)
    faults.push(`${maxPolls} of ${pollTimes.length} idle phones poll within the same 5 seconds`);

  const [remainingPhone, ...otherPhones] = phones;
  for (const phone of otherPhones) await phone.end();
  await clock.advance(failedAt + 60 * MINUTE_MS - clock.now());
  const attempts = log.filter(line => line.includes(`${remainingPhone?.name}: connects to`));
  if (attempts.length > MAX_CONNECTION_ATTEMPTS)
    faults.push(`a phone tries to connect ${attempts.length} times in an hour`);
  return faults;
}

/** What many phones do together when no WebSocket works. The steps are always the same. */
export const blockedSockets: SimulationArea<HeadlessApp> = {
  ...headlessArea,
  phones: [
    ...(['demo', 'Harrow', 'Ilmari', 'Oona', 'Brannoc'] as const),
    ...(['Saffi', 'Marrow', 'Tilde', 'Corvid', 'Ettrick'] as const),
    ...(['Pascal', 'Wren', 'Okoro', 'Teodor'] as const),
  ],
  steps: {},
  runScenario: simulateBlockedSockets,
};
