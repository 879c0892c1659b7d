import {clock} from './clock';
import {FAULTS, type NetworkFault, NO_FAULTS} from './network';
import type {SimulationStep} from './simulation';

const HOUR_MS = 3_600_000;

/** Faults that occur together. The list contains `FAULTS` three times to make them more likely. */
const FAULT_GROUPS: NetworkFault[][] = [
  ...[FAULTS, FAULTS, FAULTS],
  ['delayed request', 'delayed response'],
  ['expired token', 'status 401', 'status 403', 'status 429'],
  ['status 500', 'status 503', 'status 503 from a gateway'],
  ['no connection', 'no response', 'lost response'],
  ['null fields'],
];

const SERVICES = [
  ...['/users/v1', '/match/', '/hubs/', '/chat', '/activity/', '/notifications/', '/queue/'],
  ...['/user-summary/', '/friend', '/championships/', '/time', '/monetization/', '/games/'],
];

/** Events that can disturb any phone in any simulation. Each returns a description for the log. */
export const disruptions: Record<string, SimulationStep> = {
  startNetworkFaults(_phone, {random, network, addToLog}) {
    const faults = random.pick(FAULT_GROUPS);
    const conditions = {faults, rate: random.pick([0.2, 0.5, 0.8])};
    network.conditions = conditions;
    clock.setTimer(random.between(3000, 40_000), () => {
      if (network.conditions !== conditions) return;
      network.conditions = NO_FAULTS;
      addToLog('network', 'has no more faults');
    });
    return `the network has faults at a rate of ${conditions.rate}: ${[...new Set(faults)].join(', ')}`;
  },
  breakService(_phone, {random, network}) {
    if (network.failingService) return undefined;
    const path = random.pick(SERVICES);
    const fault = random.pick([
      'expired token',
      'status 401',
      'status 403',
      'status 429',
      'status 500',
      'status 503',
    ] as const);
    network.failingService = {path, fault};
    return `${path} responds with ${fault} from now on`;
  },
  sendToBackground(phone, {random, addToLog}) {
    const ms = random.boolean(0.2) ? random.number(3 * HOUR_MS) : random.number(90_000);
    clock.setTimer(ms, async () => {
      if (phone.process.isAsleep) addToLog(phone.name, 'wakes up');
      await phone.wake();
    });
    return phone.sleep().then(() => `sleeps for ${Math.round(ms / 1000)} s`);
  },
  goOffline(phone, {random, addToLog}) {
    if (!phone.isOnline) return undefined;
    const isNoticed = random.boolean(0.7);
    clock.setTimer(random.number(40_000), async () => {
      if (!phone.isOnline) addToLog(phone.name, 'is online again');
      await phone.setOnline(true);
    });
    return phone
      .setOnline(false, isNoticed)
      .then(() => `goes offline${isNoticed ? '' : ' without noticing'}`);
  },
  closeConnections(phone, {random}) {
    const isHalfOpen = random.boolean(0.5);
    phone.disconnect(isHalfOpen);
    return `loses its connections${isHalfOpen ? ' without noticing' : ''}`;
  },
  async restartApp(phone, {random}) {
    if (random.boolean(0.5)) return undefined;
    // The app saves changes after a quarter of a second. Wait for that, because an app that is
    // ended earlier may lose them.
    await clock.advance(300);
    await phone.restart();
    return 'restarts the app';
  },
  changeClock(phone, {random}) {
    phone.clockOffsetMs =
      random.pick([0, random.between(-24, 24), random.between(-0.1, 0.1)]) * HOUR_MS;
    return `has a clock that is wrong by ${Math.round(phone.clockOffsetMs / 1000)} s`;
  },
  async revokeLogin(phone, {random, network}) {
    if (random.boolean(0.7)) return undefined;
    network.platform.world.logins.revokeLogins(phone.playerId);
    return 'is signed out by the service, as after a password change';
  },
  expireAccessTokens(_phone, {network}) {
    network.platform.world.logins.expireAccessTokens();
    return 'all access tokens expire';
  },
};
