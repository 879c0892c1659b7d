import {isRecord} from '#/core/records';
import type {MediaValue} from '../types';

/** Whether a value of a stat has images. For example, a map has images. */
export const isMediaLabelValue = (value: unknown): value is MediaValue =>
  isRecord(value) &&
  typeof value.image_url_regular === 'string' &&
  typeof value.image_url_small === 'string';

/**
 * Whether the values of a stat have images. Checks only the first value, because either all values
 * of a stat have images or none.
 */
export const isMediaLabel = (values?: object | null): values is Record<string, MediaValue> =>
  isMediaLabelValue(Object.values(values ?? {})[0]);

/**
 * Whether a value has the fields for a label and images. Unlike `isMediaLabelValue`, this function
 * doesn't check the types of these fields.
 */
export const isMediaValue = (value: unknown): boolean =>
  isRecord(value) && ['label', 'image_url_regular', 'image_url_small'].every(key => key in value);
