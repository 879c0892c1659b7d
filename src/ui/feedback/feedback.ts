import type {UnknownAction} from '@reduxjs/toolkit';
import {type Context, useCallback, useContext, useEffect, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useToggle} from '#/ui/hooks/useToggle';

// The app has one toast and one modal. Both work alike: views open them through a hook, and code
// without a view through the store.

export interface Feedback<C> {
  isOpen: boolean;
  config: C;
  open: () => void;
  close: () => void;
  toggle: () => void;
  /** Replaces the whole of it, also while it shows. */
  setConfig: (config: C) => void;
}

const doNothing = () => {};

/** What views get where no provider stands above them. */
export const createInactiveFeedback = <C>(config: C): Feedback<C> => ({
  isOpen: false,
  config,
  open: doNothing,
  close: doNothing,
  toggle: doNothing,
  setConfig: doNothing,
});

type FeedbackRequests<C> = {
  select: (state: RootState) => C | undefined;
  hide: () => UnknownAction;
};

/** What a provider holds. It takes a request out of the store as soon as it shows it. */
export function useFeedbackState<C>(defaults: C, {select, hide}: FeedbackRequests<C>): Feedback<C> {
  const dispatch = useAppDispatch();
  const request = useAppSelector(select);
  const [isOpen, toggle, open, setClosed] = useToggle();
  const [config, setConfig] = useState(defaults);

  useEffect(() => {
    if (!request) return;
    // Over the defaults, not over what was shown last: nothing of that may stay.
    setConfig({...defaults, ...request});
    open();
    dispatch(hide());
  }, [request, defaults, hide, open, dispatch]);

  const close = useCallback(() => {
    dispatch(hide());
    setClosed();
  }, [dispatch, hide, setClosed]);
  return {isOpen, config, open, close, toggle, setConfig};
}

/** What the context gives, with an `open` that takes what to show: fields left out are the defaults. */
export function useFeedback<C>(context: Context<Feedback<C>>, defaults: C) {
  const feedback = useContext(context);
  const {open, setConfig} = feedback;
  // By hand, as `close` is: effects list them, and would loop over a function that changes.
  const openWith = useCallback(
    (config?: C) => {
      if (config) setConfig({...defaults, ...config});
      open();
    },
    [defaults, setConfig, open],
  );
  return {...feedback, open: openWith};
}
