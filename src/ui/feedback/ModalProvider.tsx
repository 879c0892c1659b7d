import {type ReactNode, useEffect} from 'react';
import {hideModal, selectModalConfig} from '#/core/feedback/modals';
import {useAppSelector} from '#/core/store/hooks';
import {getSessionNumber} from '#/core/store/session';
import {useDismissibleOverlay} from '#/ui/overlays';
import {useFeedbackState} from './feedback';
import SmartModal from './SmartModal';
import {ModalContext, modalContextDefaultValue} from './useModal';

const MODAL_SLICE = {select: selectModalConfig, hide: hideModal};

/** Lets its children open dialogs with `useModal`, and shows the current dialog above them. */
export function ModalProvider({children}: {children: ReactNode}) {
  const modal = useFeedbackState(modalContextDefaultValue.config, MODAL_SLICE);
  useDismissibleOverlay(modal.isOpen, modal.close);
  // Close the dialog on sign-out. Otherwise the next player would see it with all entered text,
  // because dialogs are rendered above the screens and stay open when the screens change.
  const session = useAppSelector(getSessionNumber);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new session must close the dialog
  useEffect(() => modal.close, [session, modal.close]);
  return (
    <ModalContext value={modal}>
      {children}
      <SmartModal />
    </ModalContext>
  );
}
