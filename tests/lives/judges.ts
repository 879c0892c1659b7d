import {clock} from './clock';
import {differences, families} from './compare';
import type {Evening} from './evening';
import type {App, Phone} from './phone';

const MINUTE_MS = 60_000;
/** By one phone to one path, in ten minutes of calm. */
const MOST_CALLS = 40;

/** What a phone holds after an evening, otherwise than a new one, and why that is right. */
const EXCEPTIONS: Record<string, RegExp> = {
  'how and when something was asked for': /^\w+\.requests\.|^requests\.|Requests\./,
  'the order of answers and pushes': /\.order\./,
  'each login has its own': /^(tokens|auth)\./,
  'the phone counts its gaps': /^gapCount /,
  'the phone has its own clock': /^time\.entity\./,
  'how often the connection was lost': /^socketConnection\./,
  'texts that were not sent, or not yet': /^(localMessages|messageDraft|cooldowns)\./,
  'a text without mentions has none, or an empty list': /^messages\.\d+\.references /,
  'rooms tell who is online as one joins, and the sandbox only before':
    /^(channelGroups|groupChatPresences)\./,
  'where the player is': /^activeChannels /,
};

/** Where each record is one more thing that the player belongs to, or has: it may not outlive that. */
const OWN =
  /^(channels|counters|hubMemberships|teams|memberships|championshipMemberships|friend|userQueues|userMatches|blocks|productMemberships)/;

/** A phone that has lived longer has read more; that much is right, but for what is the player's own. */
const isExcepted = (difference: string): boolean =>
  Object.values(EXCEPTIONS).some(path => path.test(difference)) ||
  (difference.endsWith(', not absent') && !OWN.test(difference));

/** Gives what is wrong an hour after an evening. The same rules hold for all areas. */
export async function judge<A extends App>(evening: Evening<A>): Promise<string[]> {
  const faults = new Set<string>();
  for (const phone of evening.phones) {
    const note = (fault: string) => faults.add(`${phone.name} ${fault}`);
    for (const fault of [...unfounded(phone), ...tooManyCalls(evening, phone)]) note(fault);
    if (!phone.keychain.has('refresh_token'))
      note('is signed out, and nobody has rejected its login');
    else for (const fault of await outdated(evening, phone)) note(fault);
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
  const found = network.hasSentNulls ? [] : [...differences(phone.state, newcomer.state)];
  await newcomer.end();
  return families(
    found
      .filter(difference => !isExcepted(difference))
      .map(difference => `is out of date: ${difference}`),
  );
}

/** An error is what the app does wrong, or what a service answers; a lost network is none. */
const unfounded = <A extends App>({reports}: Phone<A>): string[] =>
  reports
    .filter(report => !/"status":\d/.test(report))
    .map(report => `reports ${report.slice(0, 300)}`);

/** Calls that go on too quickly. The first minutes of a refusal may see more of them. */
function tooManyCalls<A extends App>(evening: Evening<A>, {name}: Phone<A>): string[] {
  const counts = new Map<string, number>();
  for (const call of evening.network.calls) {
    const minute = (call.at - evening.calmSince) / MINUTE_MS;
    if (call.from !== name || minute < 9 || minute > 19) continue;
    counts.set(call.name, (counts.get(call.name) ?? 0) + 1);
  }
  return [...counts]
    .filter(([, count]) => count > MOST_CALLS)
    .map(([call, count]) => `sends ${call} ${count} times in ten minutes of calm`);
}
