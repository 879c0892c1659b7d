/*
 * Tells hubs from tournaments by `data_type`, which has two accepted values for tournaments.
 * Missing data is neither.
 */
import type {EmbedData} from './types';

export const STATE_KEY = 'embeds';
export const RECORD_KEY = 'url';

export const isHub = (data?: EmbedData | null): boolean => data?.data_type === 'hub';

export const isChampionship = (data?: EmbedData | null): boolean =>
  ['championship', 'tournament'].includes(data?.data_type ?? '');
