import type {ReactNode} from 'react';
import {hideToast, selectToastConfig} from '#/core/feedback/toasts';
import {useFeedbackState} from './feedback';
import SmartToast from './SmartToast';
import {ToastContext, toastContextDefaultValue} from './useToast';

const TOAST_SLICE = {select: selectToastConfig, hide: hideToast};

/** Lets its children open toasts with `useToast`, and shows the current toast above them. */
export function ToastProvider({children}: {children: ReactNode}) {
  return (
    <ToastContext value={useFeedbackState(toastContextDefaultValue.config, TOAST_SLICE)}>
      {children}
      <SmartToast />
    </ToastContext>
  );
}
