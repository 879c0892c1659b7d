import {differences, families} from './compare';
import type {Evening} from './evening';
import type {App, Phone} from './phone';

const MINUTE_MS = 60_000;
/** By one phone to one path, in ten minutes of calm. A found match is looked for every ten seconds. */
const MOST_CALLS = 80;

/** Gives what is wrong an hour after an evening. The same rules hold for all areas. */
export async function judge<A extends App>(evening: Evening<A>): Promise<string[]> {
  const faults = new Set<string>();
  for (const phone of [...evening.phones]) {
    const note = (fault: string) => faults.add(`${phone.name} ${fault}`);
    for (const fault of [...unfounded(phone), ...tooManyCalls(evening, phone)]) note(fault);
    if (!phone.keychain.has('refresh_token'))
      note('is signed out, and nobody has rejected its login');
    else for (const fault of await outdated(evening, phone)) note(fault);
  }
  for (const fault of evening.area.judge?.(evening) ?? []) faults.add(fault);
  // Only now: what happens last may have noted some too.
  for (const fault of evening.faults) faults.add(fault);
  return [...faults];
}

/** Where the phone is otherwise than one that signs in anew. What has just been pushed is in it. */
async function outdated<A extends App>(evening: Evening<A>, phone: Phone<A>): Promise<string[]> {
  const {area, network} = evening;
  await area.lastly?.(phone, evening);
  for (const button of network.platform.control.buttons) {
    if (button.path === 'friends/ask') button.press(network.platform.world.player(phone.playerId));
  }
  await evening.pass(MINUTE_MS / 2);
  const newcomer = evening.makePhone(phone.nickname, 'a new phone');
  // Signing in sets no clock right, and times are told by it.
  newcomer.clockError = phone.clockError;
  await newcomer.start();
  evening.phones.push(newcomer);
  await evening.pass(MINUTE_MS / 2);
  const [has, wants] = await area.read([phone, newcomer], area.opened(phone), evening);
  await newcomer.end();
  evening.phones.pop();
  await phone.end();
  if (network.hasSentNulls) return [];
  const found = [...differences(has, wants)].filter(one => !area.isRight?.(one));
  return families(found.map(difference => `is out of date: ${difference}`));
}

/** An error is what the app does wrong, or what a service answers; a lost network is none. */
const unfounded = <A extends App>({reports, network}: Phone<A>): string[] =>
  reports
    .filter(report => !/"status":\d|"error_code":"|"IQ_ERROR"/.test(report))
    // Whoever has signed out may go on hearing of matches: that is worth one too.
    .filter(report => !report.startsWith('failed to remove device token'))
    // That an answer lacks something is worth a report; to stumble over it is not.
    .filter(report => !network.hasSentNulls || /TypeError/.test(report))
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
