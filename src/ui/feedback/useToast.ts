/*
 * Connects toasts to the generic feedback helpers: the inactive default value both backs the
 * context and supplies the config that `useToast` hands to `useFeedback`.
 */
import {createContext} from 'react';
import type {ToastConfig} from '#/core/feedback/toasts';
import {createInactiveFeedback, useFeedback} from './feedback';

export const toastContextDefaultValue = createInactiveFeedback<ToastConfig>({
  title: 'This is a toast message',
  timeout: 4000,
  fullWidth: true,
  position: 'top',
});

export const ToastContext = createContext(toastContextDefaultValue);

export const useToast = () => useFeedback(ToastContext, toastContextDefaultValue.config);
