import {createAction} from '@reduxjs/toolkit';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';

/**
 * A slice through which code that has no view of its own asks for one to be shown. The view's
 * provider takes the configuration and clears the slice.
 */
export function createFeedbackSlice<C extends object>(
  domain: 'toasts' | 'modals',
  openType: string,
  hideType: string,
) {
  // Frozen here, it is not frozen in depth by the store: refs of views in it must stay writable.
  const open = createAction(openType, (config: C) => ({payload: Object.freeze({...config})}));
  const hide = createAction(hideType);
  const reducer = createDomain(domain, createSingletonState<{config?: Readonly<C>}>({}), {
    disableDefaultFailureHandler: true,
  })
    .addCase(open, (state, {payload}) => {
      (state.entity as {config?: Readonly<C>}).config = payload;
    })
    .addCase(hide, state => {
      delete state.entity.config;
    });
  return {open, hide, reducer};
}
