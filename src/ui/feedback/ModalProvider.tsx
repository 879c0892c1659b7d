import {type ReactNode, useEffect} from 'react';
import {hideModal, selectModalConfig} from '#/core/feedback/modals';
import {useAppSelector} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {useDismissibleOverlay} from '#/ui/overlays';
import {useFeedbackState} from './feedback';
import SmartModal from './SmartModal';
import {ModalContext, modalContextDefaultValue} from './useModal';

const REQUESTS = {select: selectModalConfig, hide: hideModal};

export function ModalProvider({children}: {children: ReactNode}) {
  const modal = useFeedbackState(modalContextDefaultValue.config, REQUESTS);
  useDismissibleOverlay(modal.isOpen, modal.close);
  // It stands above the screens, and would stay for the next player with all that was typed in it.
  const session = useAppSelector(getSessionNumber);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it closes when the session ends
  useEffect(() => modal.close, [session, modal.close]);
  return (
    <ModalContext value={modal}>
      {children}
      <SmartModal />
    </ModalContext>
  );
}
