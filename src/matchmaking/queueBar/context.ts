import {createContext, useContext} from 'react';

const doNothing = () => {};

/** Whether the queue bar shows, for screens that leave room for it. */
export const QueuebarContext = createContext({
  isOpen: false,
  toggle: doNothing,
  open: doNothing,
  close: doNothing,
});

export const useQueuebar = () => useContext(QueuebarContext);
