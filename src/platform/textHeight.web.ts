import type {TextInput} from 'react-native';
import {isDesktop} from './desktop';

/**
 * On a desktop, returns the height that a text needs in a multiline field. A field's `scrollHeight`
 * is never less than its height, so the field would never shrink. Therefore, this measures a copy
 * without height. If the field itself lost its height for a moment, the page could jump.
 */
export function measureTextHeight(field: TextInput, text: string): number | undefined {
  if (!isDesktop) return undefined;
  const element = field as unknown as HTMLTextAreaElement;
  const copy = element.cloneNode() as HTMLTextAreaElement;
  copy.value = text;
  const {width} = getComputedStyle(element);
  Object.assign(copy.style, {position: 'absolute', width, height: '0', overflow: 'hidden'});
  element.after(copy);
  const {scrollHeight} = copy;
  copy.remove();
  return scrollHeight;
}
