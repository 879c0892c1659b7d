import {record} from './recorder.web';

export const productAnalytics = {
  start(_token: string): void {},
  track: (event: string, properties: Record<string, unknown>): void =>
    record('product-events', {event, properties}),
};
