import type {ReactNode} from 'react';
import {hideModal, selectModalConfig} from '#/core/feedback/modals';
import {useFeedbackState} from './feedback';
import SmartModal from './SmartModal';
import {ModalContext, modalContextDefaultValue} from './useModal';

const REQUESTS = {select: selectModalConfig, hide: hideModal};

export function ModalProvider({children}: {children: ReactNode}) {
  return (
    <ModalContext value={useFeedbackState(modalContextDefaultValue.config, REQUESTS)}>
      {children}
      <SmartModal />
    </ModalContext>
  );
}
