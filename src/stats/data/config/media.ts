import {isRecord} from '#/core/records';
import type {MediaValue} from '../types';

/** Whether a value has pictures, as a map has. */
export const isMediaLabelValue = (value: unknown): value is MediaValue =>
  isRecord(value) &&
  typeof value.image_url_regular === 'string' &&
  typeof value.image_url_small === 'string';

/** A stat's first value speaks for all. */
export const isMediaLabel = (values?: object | null): values is Record<string, MediaValue> =>
  isMediaLabelValue(Object.values(values ?? {})[0]);

/** Asks only whether the fields are there. */
export const isMediaValue = (value: unknown): boolean =>
  isRecord(value) && ['label', 'image_url_regular', 'image_url_small'].every(key => key in value);
