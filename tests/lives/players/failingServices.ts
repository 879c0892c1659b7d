import {clock} from '../clock';
import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea} from '../simulation';
import {headlessArea} from './headlessArea';

const MINUTE_MS = 60_000;
/** The app sends about 180 requests, and 500 if it also retries each of them three times. */
const MAX_REQUESTS = 300;

/**
 * Simulates an hour in which all services except the login fail. Each phone must send few requests
 * then, because those of all phones together could keep the services from recovering.
 */
export const failingServices: SimulationArea<HeadlessApp> = {
  ...headlessArea,
  phones: ['demo'],
  steps: {},
  stepCount: 0,
  async runFinalSteps(phone, {network, faults, addToLog}) {
    const earlierCount = network.requests.length;
    network.failingService = {path: '/', fault: 'status 500'};
    // Players often restart an app that shows errors. It must then load everything again.
    await phone.restart();
    await clock.advance(60 * MINUTE_MS);
    network.failingService = undefined;
    const count = network.requests.length - earlierCount;
    addToLog(phone.name, `has sent ${count} requests during the outage`);
    if (count > MAX_REQUESTS)
      faults.push(`${phone.name} sends ${count} requests in an hour in which all services fail`);
    // Afterwards, the phone must recover by itself. No request waits longer than ten minutes.
    await clock.advance(11 * MINUTE_MS);
  },
};
