import {findDifferences, groupFaults} from './findDifferences';
import type {SimulatedApp, SimulatedPhone} from './phone';
import type {Simulation} from './simulation';

const MINUTE_MS = 60_000;
/**
 * How often a phone may send the same request in ten minutes without new faults. Polling for a
 * found match takes 60 requests.
 */
const MAX_REQUESTS = 80;

/**
 * Finds faults that remain after a simulation, when all disruptions have been over for most of an
 * hour. The same rules apply to all areas.
 */
export async function findFaults<A extends SimulatedApp>(
  simulation: Simulation<A>,
): Promise<string[]> {
  const faults = new Set<string>();
  for (const phone of [...simulation.phones]) {
    const addFault = (fault: string) => faults.add(`${phone.name} ${fault}`);
    for (const fault of [...findErrorReports(phone), ...findFrequentRequests(simulation, phone)])
      addFault(fault);
    if (!phone.keychain.has('refresh_token'))
      addFault('is signed out although its login was not rejected');
    else for (const fault of await findOutdatedState(simulation, phone)) addFault(fault);
  }
  for (const fault of simulation.area.findFaults?.(simulation) ?? []) faults.add(fault);
  // Add these faults last, because the final steps above may have found some of them.
  for (const fault of simulation.faults) faults.add(fault);
  return [...faults];
}

/**
 * Compares the phone with a new phone that has just signed in, and returns the outdated data. Even
 * an event that was sent a moment ago must be visible.
 */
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
  // The new phone needs the same wrong clock, because the displayed times depend on the clock.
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
    one => !area.isAcceptable?.(one, phone),
  );
  return groupFaults(differences.map(difference => `is out of date: ${difference}`));
}

/** Returns the errors that the app has reported, except for error responses of a service. */
const findErrorReports = <A extends SimulatedApp>({
  reports,
  network,
}: SimulatedPhone<A>): string[] =>
  reports
    .filter(report => !/"status":\d|"error_code":"|"IQ_ERROR"/.test(report))
    // The app is right to report this error, because the phone may still get notifications for a
    // player who has signed out.
    .filter(report => !report.startsWith('failed to remove device token'))
    // If a service leaves fields empty, the app may report that. A `TypeError` means that the app
    // can't cope with it.
    .filter(report => !network.hasSentNulls || /TypeError/.test(report))
    .map(report => `reports ${report.slice(0, 300)}`);

/**
 * Finds requests that a phone repeats too often. Only ten minutes count, starting nine minutes
 * after the last new fault, because the app may retry more often at first.
 */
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
    .map(([call, count]) => `sends ${call} ${count} times in ten minutes without new faults`);
}
