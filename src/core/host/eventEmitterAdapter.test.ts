/*
 * Checks that the adapter loses nothing before a bus is attached, and passes calls on directly
 * afterwards.
 */
import {EventEmitter} from 'node:events';
import {createEventEmitterAdapter} from './eventEmitterAdapter';

test('events and subscriptions are queued until the host attaches its event bus', () => {
  const host = createEventEmitterAdapter();
  const heard: unknown[] = [];
  host.emit('GAMES', 1);
  const unsubscribe = host.on('GAMES', event => heard.push(event));
  host.emit('GAMES', 2);
  // Unsubscribing has no effect yet, because no event bus is attached.
  unsubscribe();

  const bus = new EventEmitter();
  host.setAdapter({
    emit: (name, event) => bus.emit(name, event),
    on(name, handler) {
      bus.on(name, handler);
      return () => bus.off(name, handler);
    },
  });
  host.emit('GAMES', 3);
  // The handler gets event 1 although it subscribed later, because queued subscriptions are
  // attached before queued events are emitted.
  expect(heard).toEqual([1, 2, 3]);
  // The same function works now, because `setAdapter` has stored the bus's own unsubscribe
  // function.
  unsubscribe();
  host.emit('GAMES', 4);
  expect(heard).toHaveLength(3);

  host.setAdapter({emit: () => {}, on: () => undefined});
  expect(host.on('GAMES', () => {})()).toBeUndefined();
});
