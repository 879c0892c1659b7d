import type {UnknownAction} from '@reduxjs/toolkit';
import {type Context, useCallback, useContext, useEffect, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {useToggle} from '#/ui/hooks/useToggle';

// The app has one toast and one modal, which share this code. Components open them with a hook.
// Code outside of components, such as a saga, opens them through the store.

export interface Feedback<C> {
  isOpen: boolean;
  config: C;
  open: () => void;
  close: () => void;
  toggle: () => void;
  /** Replaces the whole configuration, even while the toast or modal is open. */
  setConfig: (config: C) => void;
}

const doNothing = () => {};

/** Returns the context value for components that are rendered outside of the provider. */
export const createInactiveFeedback = <C>(config: C): Feedback<C> => ({
  isOpen: false,
  config,
  open: doNothing,
  close: doNothing,
  toggle: doNothing,
  setConfig: doNothing,
});

type FeedbackSlice<C> = {
  select: (state: RootState) => C | undefined;
  hide: () => UnknownAction;
};

/**
 * Manages the state of the toast or modal. Code outside of components opens the toast or modal by
 * putting a configuration into the store.
 */
export function useFeedbackState<C>(defaults: C, {select, hide}: FeedbackSlice<C>): Feedback<C> {
  const dispatch = useAppDispatch();
  const request = useAppSelector(select);
  const [isOpen, toggle, open, setClosed] = useToggle();
  const [config, setConfig] = useState(defaults);

  useEffect(() => {
    if (!request) return;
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

/**
 * Returns the toast or modal from its context. Its `open` function accepts a configuration, and
 * missing fields get their default values.
 */
export function useFeedback<C>(context: Context<Feedback<C>>, defaults: C) {
  const feedback = useContext(context);
  const {open, setConfig} = feedback;
  // Memoize this function, because callers list `open` in the dependencies of effects. If `open`
  // changed with every render, these effects would run in an endless loop.
  const openWith = useCallback(
    (config?: C) => {
      if (config) setConfig({...defaults, ...config});
      open();
    },
    [defaults, setConfig, open],
  );
  return {...feedback, open: openWith};
}
