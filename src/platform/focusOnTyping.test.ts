/*
 * Checks `entersText` with partial key events, including the different shortcut keys of PCs and
 * Macs.
 */
import {entersText} from './focusOnTyping.web';

const [PC, MAC] = [{isMac: false}, {isMac: true}];

test.each<[string, {isMac: boolean}, Partial<KeyboardEvent> & {isAltGr?: boolean}, boolean]>([
  ['a letter', PC, {key: 'ы'}, true],
  ['the start of an accent', PC, {key: 'Dead'}, true],
  ['Enter', PC, {key: 'Enter'}, false],
  ['Ctrl+C', PC, {key: 'c', ctrlKey: true}, false],
  ['Ctrl+V', PC, {key: 'v', ctrlKey: true}, true],
  ['Ctrl+V on a Cyrillic keyboard', PC, {key: 'м', code: 'KeyV', ctrlKey: true}, true],
  ['⌘V', MAC, {key: 'v', metaKey: true}, true],
  ['⌘R', MAC, {key: 'r', metaKey: true}, false],
  ['"@" with Option', MAC, {key: '@', altKey: true}, true],
  ['a menu with Alt', PC, {key: 'f', altKey: true}, false],
  ['"@" with AltGr on Windows', PC, {key: '@', altKey: true, ctrlKey: true, isAltGr: true}, true],
])('detects whether %s enters text', (_, {isMac}, {isAltGr = false, ...keys}, expected) => {
  // Modifiers that a case omits are undefined and count as not pressed. The fake
  // `getModifierState` ignores its argument, so in the last case, `isAltGr` alone turns Ctrl+Alt
  // from a shortcut into a character.
  const event = {...keys, getModifierState: () => isAltGr} as unknown as KeyboardEvent;
  expect(entersText(event, isMac)).toBe(expected);
});
