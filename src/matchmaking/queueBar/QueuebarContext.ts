import {createContext, useContext} from 'react';

const noop = () => {};

/** Whether the queue bar shows, for screens that leave room for it. */
export const QueuebarContext = createContext({
  isOpen: false,
  toggle: noop,
  open: noop,
  close: noop,
});

export const useQueuebar = () => useContext(QueuebarContext);
