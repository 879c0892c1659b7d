import {findDifferences, groupFaults} from './findDifferences';
import type {SimulatedApp, SimulatedPhone} from './phone';
import type {Simulation} from './simulation';

const MINUTE_MS = 60_000;
/** By one phone to one path, in ten minutes of calm. A found match is looked for every ten seconds. */
const MAX_REQUESTS = 80;

/** Gives what is wrong an hour after an evening. The same rules hold for all areas. */
export async function findFaults<A extends SimulatedApp>(
  simulation: Simulation<A>,
): Promise<string[]> {
  const faults = new Set<string>();
  for (const phone of [...simulation.phones]) {
    const addFault = (fault: string) => faults.add(`${phone.name} ${fault}`);
    for (const fault of [...findErrorReports(phone), ...findFrequentRequests(simulation, phone)])
      addFault(fault);
    if (!phone.keychain.has('refresh_token'))
      addFault('is signed out, and nobody has rejected its login');
    else for (const fault of await findOutdatedState(simulation, phone)) addFault(fault);
  }
  for (const fault of simulation.area.findFaults?.(simulation) ?? []) faults.add(fault);
  // Only now: what happens last may have noted some too.
  for (const fault of simulation.faults) faults.add(fault);
  return [...faults];
}

/** Where the phone is otherwise than one that signs in anew. What has just been pushed is in it. */
async function findOutdatedState<A extends SimulatedApp>(
  simulation: Simulation<A>,
  phone: SimulatedPhone<A>,
): Promise<string[]> {
  const {area, network} = simulation;
  await area.runFinalSteps?.(phone, simulation);
  for (const button of network.platform.control.buttons) {
    if (button.path === 'friends/ask')
      button.press(network.platform.world.getPlayer(phone.playerId));
  }
  await simulation.advanceTime(MINUTE_MS / 2);
  const newPhone = simulation.createPhone(phone.nickname, 'a new phone');
  // Signing in sets no clock right, and times are told by it.
  newPhone.clockOffsetMs = phone.clockOffsetMs;
  await newPhone.start();
  simulation.phones.push(newPhone);
  await simulation.advanceTime(MINUTE_MS / 2);
  const [actual, expected] = await area.readPages(
    [phone, newPhone],
    area.getOpenPages(phone),
    simulation,
  );
  await newPhone.end();
  simulation.phones.pop();
  await phone.end();
  if (network.hasSentNulls) return [];
  const differences = [...findDifferences(actual, expected)].filter(
    one => !area.isAcceptable?.(one),
  );
  return groupFaults(differences.map(difference => `is out of date: ${difference}`));
}

/** An error is what the app does wrong, or what a service answers; a lost network is none. */
const findErrorReports = <A extends SimulatedApp>({
  reports,
  network,
}: SimulatedPhone<A>): string[] =>
  reports
    .filter(report => !/"status":\d|"error_code":"|"IQ_ERROR"/.test(report))
    // Whoever has signed out may go on hearing of matches: that is worth one too.
    .filter(report => !report.startsWith('failed to remove device token'))
    // That an answer lacks something is worth a report; to stumble over it is not.
    .filter(report => !network.hasSentNulls || /TypeError/.test(report))
    .map(report => `reports ${report.slice(0, 300)}`);

/** Calls that go on too quickly. The first minutes of a refusal may see more of them. */
function findFrequentRequests<A extends SimulatedApp>(
  simulation: Simulation<A>,
  {name}: SimulatedPhone<A>,
): string[] {
  const counts = new Map<string, number>();
  for (const call of simulation.network.requests) {
    const minute = (call.at - simulation.calmSince) / MINUTE_MS;
    if (call.from !== name || minute < 9 || minute > 19) continue;
    counts.set(call.name, (counts.get(call.name) ?? 0) + 1);
  }
  return [...counts]
    .filter(([, count]) => count > MAX_REQUESTS)
    .map(([call, count]) => `sends ${call} ${count} times in ten minutes of calm`);
}
