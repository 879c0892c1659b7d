import {clock} from './clock';
import type {Step} from './evening';
import {CALM, FAULTS, type Fault} from './network';

const HOUR_MS = 3_600_000;

/** Which faults come together. */
const WEATHERS: Fault[][] = [
  ...[FAULTS, FAULTS, FAULTS],
  ['a late call', 'a late answer'],
  ['a dead token', 'a 401', 'a 403', 'a 429'],
  ['a 500', 'a 503', "a gateway's 503"],
  ['no connection', 'no answer', 'a lost answer'],
  ['nulls'],
];

const SERVICES = [
  ...['/users/v1', '/match/', '/hubs/', '/chat', '/activity/', '/notifications/', '/queue/'],
  ...['/user-summary/', '/friend', '/championships/', '/time', '/monetization/', '/games/'],
];

/** What befalls any phone on any evening. */
export const mishaps: Record<string, Step> = {
  weather(_phone, {chance, network, tell}) {
    const faults = chance.pick(WEATHERS);
    const weather = {faults, rate: chance.pick([0.2, 0.5, 0.8])};
    network.weather = weather;
    clock.after(chance.between(3000, 40_000), () => {
      if (network.weather !== weather) return;
      network.weather = CALM;
      tell('network', 'is well again');
    });
    return `the network brings ${[...new Set(faults)].join(', ')} at a rate of ${weather.rate}`;
  },
  refusal(_phone, {chance, network}) {
    if (network.stubborn) return undefined;
    const path = chance.pick(SERVICES);
    const fault = chance.pick([
      'a dead token',
      'a 401',
      'a 403',
      'a 429',
      'a 500',
      'a 503',
    ] as const);
    network.stubborn = {path, fault};
    return `${path} answers with ${fault} from now on`;
  },
  background(phone, {chance, tell}) {
    const ms = chance.happens(0.2) ? chance.number(3 * HOUR_MS) : chance.number(90_000);
    clock.after(ms, async () => {
      if (phone.life.isAsleep) tell(phone.name, 'wakes');
      await phone.wake();
    });
    return phone.sleep().then(() => `sleeps for ${Math.round(ms / 1000)} s`);
  },
  offline(phone, {chance, tell}) {
    if (!phone.isOnline) return undefined;
    const isNoticed = chance.happens(0.7);
    clock.after(chance.number(40_000), async () => {
      if (!phone.isOnline) tell(phone.name, 'has a network again');
      await phone.setOnline(true);
    });
    return phone
      .setOnline(false, isNoticed)
      .then(() => `loses its network${isNoticed ? '' : ' unnoticed'}`);
  },
  cut(phone, {chance}) {
    const isHalfOpen = chance.happens(0.5);
    phone.cutLines(isHalfOpen);
    return `loses its connections${isHalfOpen ? ' unnoticed' : ''}`;
  },
  async restart(phone, {chance}) {
    if (chance.happens(0.5)) return undefined;
    // What was done in the last quarter of a second may be lost.
    await clock.pass(300);
    await phone.restart();
    return 'is ended and started again';
  },
  wrongClock(phone, {chance}) {
    phone.clockError =
      chance.pick([0, chance.between(-24, 24), chance.between(-0.1, 0.1)]) * HOUR_MS;
    return `has a clock that is wrong by ${Math.round(phone.clockError / 1000)} s`;
  },
  async loginEnds(phone, {chance, network}) {
    if (chance.happens(0.7)) return undefined;
    network.platform.world.logins.revoke(phone.playerId);
    return 'is signed out by the service, as after a change of the password';
  },
  tokensEnd(_phone, {network}) {
    network.platform.world.logins.expire();
    return 'every access token ends';
  },
};
