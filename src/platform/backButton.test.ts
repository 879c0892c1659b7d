import {backButton} from './backButton';

const pressKey = (key: string, details: object = {}) =>
  dispatchEvent(Object.assign(new Event('keydown'), {key, ...details}));

test('one press of Escape calls only the latest listener, even if that listener is removed', () => {
  const calls: string[] = [];
  const stopListening = backButton.onPress(() => calls.push('page'));
  const stopSheet = backButton.onPress(() => {
    calls.push('sheet');
    stopSheet();
  });
  // Each of these would otherwise close something that the player didn't want to close.
  pressKey('Escape', {isComposing: true});
  pressKey('Escape', {keyCode: 229});
  pressKey('Enter');
  expect(calls).toEqual([]);

  pressKey('Escape');
  pressKey('Escape', {repeat: true});
  expect(calls).toEqual(['sheet']);
  // Removing a listener again must not remove another one.
  stopSheet();
  pressKey('Escape');
  expect(calls).toEqual(['sheet', 'page']);
  stopListening();
  pressKey('Escape');
  expect(calls).toHaveLength(2);
});
