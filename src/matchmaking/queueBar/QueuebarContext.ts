import {createContext, useContext} from 'react';

const noop = () => {};

/** Whether the queue bar is visible, so that screens can leave space for it. */
export const QueuebarContext = createContext({
  isOpen: false,
  toggle: noop,
  open: noop,
  close: noop,
});

export const useQueuebar = () => useContext(QueuebarContext);
