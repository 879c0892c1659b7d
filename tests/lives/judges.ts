import {clock} from './clock';
import {differences, families} from './compare';
import type {Evening} from './evening';
import type {App, Phone} from './phone';

const MINUTE_MS = 60_000;
/** In any minute of calm, by one phone to one path. */
const MOST_CALLS = 6;

/** What a phone holds after an evening, otherwise than a new one, and why that is right. */
const EXCEPTIONS: Record<string, RegExp> = {
  'how and when something was asked for': /^\w+\.requests\.|^requests\.|Requests\./,
  'the order of answers and pushes': /\.order\./,
  'each login has its own': /^(tokens|auth)\./,
  'the phone counts its gaps': /^gapCount /,
  'the phone has its own clock': /^time\.entity\./,
  'how often the connection was lost': /^socketConnection\./,
  'texts that were not sent, or not yet': /^(localMessages|messageDraft|cooldowns)\./,
  'where the player is': /^activeChannels /,
};

/** Where each record is one more thing that the player belongs to, or has: it may not outlive that. */
const OWN =
  /^(channels|counters|hubMemberships|teams|memberships|championshipMemberships|friend|user|blocks|product)/;

/** A phone that has lived longer has read more; that much is right, but for what is the player's own. */
const isExcepted = (difference: string): boolean =>
  Object.values(EXCEPTIONS).some(path => path.test(difference)) ||
  (difference.endsWith(', not absent') && !OWN.test(difference));

/** Gives what is wrong an hour after an evening. The same rules hold for all areas. */
export async function judge<A extends App>(evening: Evening<A>): Promise<string[]> {
  const faults = new Set<string>();
  for (const phone of evening.phones) {
    const note = (fault: string) => faults.add(`${phone.name} ${fault}`);
    for (const fault of [...unfounded(phone), ...busyMinutes(evening, phone)]) note(fault);
    if (!phone.keychain.has('refresh_token'))
      note('is signed out, and nobody has rejected its login');
    else for (const fault of await outdated(evening, phone)) note(`is out of date: ${fault}`);
  }
  for (const fault of evening.area.judge?.(evening) ?? []) faults.add(fault);
  return [...faults];
}

/** What a phone that signs in anew holds otherwise. What has just been pushed is among it. */
async function outdated<A extends App>(evening: Evening<A>, phone: Phone<A>): Promise<string[]> {
  const {area, network} = evening;
  for (const button of network.platform.control.buttons) {
    if (button.path === 'friends/ask') button.press(network.platform.world.player(phone.playerId));
  }
  const newcomer = evening.makePhone(phone.nickname, 'a new phone');
  await newcomer.start();
  await clock.pass(MINUTE_MS / 2);
  await area.open?.(newcomer, phone);
  await clock.pass(MINUTE_MS / 2);
  const found = [...differences(phone.state, newcomer.state)];
  await newcomer.end();
  return families(found.filter(difference => !isExcepted(difference)));
}

/** An error is what the app does wrong, or a service: no lost network, and no answer that was empty. */
const unfounded = <A extends App>({reports}: Phone<A>): string[] =>
  reports
    .filter(report => !/^Error: Zelvan API Request failed/.test(report))
    .map(report => `reports ${report.slice(0, 300)}`);

/** Calls that are repeated too quickly, be it to a service that refuses for ever. */
function busyMinutes<A extends App>({network, calmSince}: Evening<A>, {name}: Phone<A>): string[] {
  const counts = new Map<string, number>();
  for (const call of network.calls) {
    const minute = Math.floor((call.at - calmSince) / MINUTE_MS);
    // Coming back takes more, once.
    if (call.from !== name || minute < 2) continue;
    const key = `${call.name} in minute ${minute}`;
    counts.set(key, (counts.get(key) ?? 0) + 1);
  }
  const busiest = [...counts].filter(([, count]) => count > MOST_CALLS).sort((a, b) => b[1] - a[1]);
  return busiest.slice(0, 1).map(([key, count]) => `sends ${count} times ${key} of the calm`);
}
