import {createAction} from '@reduxjs/toolkit';
import {createDomain, createSingletonState} from '#/core/requests/createDomain';

/**
 * Creates a slice that lets code outside of components show a toast or a modal. `ToastProvider` or
 * `ModalProvider` then opens it and clears the slice.
 */
export function createFeedbackSlice<C extends object>(
  domain: 'toasts' | 'modals',
  openType: string,
  hideType: string,
) {
  // Freeze only the configuration itself. Its contents, such as React refs, must stay writable.
  // Immer would freeze them too, but it skips objects that are already frozen.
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
