import {createAction} from '@reduxjs/toolkit';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';

/**
 * Creates a slice through which code without a component can show a toast or a modal. A provider
 * renders the configuration and clears the slice afterwards.
 */
export function createFeedbackSlice<C extends object>(
  domain: 'toasts' | 'modals',
  openType: string,
  hideType: string,
) {
  // Immer freezes the state at every depth, but skips objects that are already frozen. The contents
  // of the configuration, such as React refs, therefore stay writable.
  const open = createAction(openType, (config: C) => ({payload: Object.freeze({...config})}));
  const hide = createAction(hideType);
  const reducer = createDomain(domain, createSingletonState<{config?: Readonly<C>}>({}))
    .addCase(open, (state, {payload}) => {
      (state.entity as {config?: Readonly<C>}).config = payload;
    })
    .addCase(hide, state => {
      delete state.entity.config;
    });
  return {open, hide, reducer};
}
