/*
 * Creates the context of the dialog and the hook that reads it; outside of a provider, the hook's
 * functions do nothing.
 */
import {createContext} from 'react';
import type {ModalConfig} from '#/core/feedback/modals';
import {createInactiveFeedback, useFeedback} from './feedback';

/**
 * Its `config` also supplies the defaults for fields that a caller leaves out.
 */
export const modalContextDefaultValue = createInactiveFeedback<ModalConfig>({
  title: 'This is a modal',
});

export const ModalContext = createContext(modalContextDefaultValue);

export const useModal = () => useFeedback(ModalContext, modalContextDefaultValue.config);
