import {isRecord} from '#/core/records';
import type {MediaValue} from '../types';

/** Whether a stat's value has images, like the maps of a game. */
export const isMediaLabelValue = (value: unknown): value is MediaValue =>
  isRecord(value) &&
  typeof value.image_url_regular === 'string' &&
  typeof value.image_url_small === 'string';

/** Checks only the first value, because either all values of a stat have images or none. */
export const isMediaLabel = (values?: object | null): values is Record<string, MediaValue> =>
  isMediaLabelValue(Object.values(values ?? {})[0]);

/** Checks only whether the fields exist, not whether their values are valid. */
export const isMediaValue = (value: unknown): boolean =>
  isRecord(value) && ['label', 'image_url_regular', 'image_url_small'].every(key => key in value);
