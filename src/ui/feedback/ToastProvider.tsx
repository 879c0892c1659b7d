/*
 * Holds the state of the toast and renders `SmartToast` after the children, so that it is drawn
 * above them. Toasts arrive from components through the context, or from elsewhere through the
 * store.
 */
import {type ReactNode, useEffect} from 'react';
import {hideToast, openToast, selectToastConfig} from '#/core/feedback/toasts';
import {useAppDispatch} from '#/core/store/hooks';
import {onLinkCopied} from '#/platform/share';
import {useFeedbackState} from './feedback';
import SmartToast from './SmartToast';
import {ToastContext, toastContextDefaultValue} from './useToast';

const TOAST_SLICE = {select: selectToastConfig, hide: hideToast};

/** Lets its children open toasts with `useToast`, and shows the current toast above them. */
export function ToastProvider({children}: {children: ReactNode}) {
  const dispatch = useAppDispatch();
  // Takes the way through the store, because this component is outside of its own context:
  // `useToast` would return an `open` that does nothing here.
  useEffect(
    () => onLinkCopied(() => dispatch(openToast({sharedMessage: 'copiedToYourClipboard'}))),
    [dispatch],
  );
  return (
    <ToastContext value={useFeedbackState(toastContextDefaultValue.config, TOAST_SLICE)}>
      {children}
      <SmartToast />
    </ToastContext>
  );
}
