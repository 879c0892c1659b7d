import {
  type BottomSheetModal,
  type GestureEventsHandlersHookType,
  useBottomSheetInternal,
  useGestureEventsHandlersDefault,
} from '@gorhom/bottom-sheet';
import {useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react';
import {Keyboard} from 'react-native';
import {backButton} from '#/platform/backButton';
import {useCloseOnEscape} from '#/ui/hooks/useCloseOnEscape';
import {useDismissibleOverlay} from '#/ui/overlays';
import {useHideScreensFromScreenReader} from './HiddenBehindSheets';

type Stage = 'closed' | 'opening' | 'open' | 'closing';

type SheetOptions = {
  isVisible: boolean;
  onClose: () => void;
  onModalHide?: () => void;
};

/** How long to wait for a sheet to close before dismissing it again. Closing takes 400 ms. */
const CLOSING_TIMEOUT_MS = 1000;

/**
 * If the user drags a sheet that is closing, the animation stops, but the library still considers
 * the sheet as closing. The library would then ignore both the end of the gesture and the next call
 * of `dismiss`. Stopping the animation explicitly prevents this.
 */
const useGestures: GestureEventsHandlersHookType = () => {
  const handlers = useGestureEventsHandlersDefault();
  const {handleOnEnd} = handlers;
  const {stopAnimation} = useBottomSheetInternal();
  const stopAndHandleEnd: typeof handleOnEnd = (...event) => {
    'worklet';
    stopAnimation();
    handleOnEnd(...event);
  };
  return {...handlers, handleOnEnd: stopAndHandleEnd};
};

/**
 * Declared outside of `useSheetVisibility`, because React Compiler skips functions that use a hook
 * as a value.
 */
const GESTURE_PROPS = {gestureEventsHandlersHook: useGestures};

/**
 * Opens and closes a sheet to match `isVisible`. The user can close the sheet, too. In both cases,
 * `onClose` is called once, when the sheet has disappeared. A sheet that is still opening closes as
 * soon as it is open.
 */
export function useSheetVisibility({isVisible, onClose, onModalHide}: SheetOptions) {
  const ref = useRef<BottomSheetModal>(null);
  const [stage, setStage] = useState<Stage>('closed');
  // The library ignores close requests while the sheet is opening, so the request is stored here.
  const [isCloseRequested, setIsCloseRequested] = useState(false);
  const callbacks = useRef({onClose, onModalHide});
  useEffect(() => {
    callbacks.current = {onClose, onModalHide};
  });

  useEffect(() => {
    if (stage === 'closed' && isVisible) {
      setStage('opening');
      setIsCloseRequested(false);
      // On iOS, the keyboard would cover the sheet.
      Keyboard.dismiss();
      ref.current?.present();
    } else if (stage === 'open' && (!isVisible || isCloseRequested)) {
      setStage('closing');
      ref.current?.dismiss();
    }
  }, [isVisible, isCloseRequested, stage]);

  // If a finger stops a closing sheet, the sheet opens again, and the library doesn't report this.
  // Dismiss the sheet repeatedly until it has disappeared.
  const dismissTimer = useRef<ReturnType<typeof setInterval>>(undefined);
  useEffect(() => {
    if (stage !== 'closing') return;
    dismissTimer.current = setInterval(() => ref.current?.dismiss(), CLOSING_TIMEOUT_MS);
    return () => clearInterval(dismissTimer.current);
  }, [stage]);

  // If a page unmounts right after opening a sheet, the library doesn't close the sheet. Close it
  // here, otherwise it would stay open over the next page.
  const dismissIfOpening = useEffectEvent(() => {
    if (stage === 'opening') ref.current?.dismiss();
  });
  useLayoutEffect(() => () => dismissIfOpening(), []);

  const isPresented = stage !== 'closed';
  useEffect(
    () => (isPresented ? backButton.onPress(() => setIsCloseRequested(true)) : undefined),
    [isPresented],
  );
  // The listener above also receives Escape, but this one is newer and keeps typed text.
  useCloseOnEscape(isPresented, () => setIsCloseRequested(true));
  useDismissibleOverlay(isPresented, () => setIsCloseRequested(true));
  useHideScreensFromScreenReader(stage === 'open');

  function handleIndexChange(toIndex: number) {
    if (toIndex >= 0)
      setStage(currentStage => (currentStage === 'opening' ? 'open' : currentStage));
  }
  return {
    ref,
    ...GESTURE_PROPS,
    onAnimate: (_: number, toIndex: number) => handleIndexChange(toIndex),
    // The library skips `onAnimate` if the sheet opens very fast, for example with reduced motion.
    onChange: handleIndexChange,
    onDismiss() {
      // Stop the timer first, because it could dismiss the closed sheet again. The sheet would then
      // never reopen.
      clearInterval(dismissTimer.current);
      callbacks.current.onClose();
      callbacks.current.onModalHide?.();
      setStage('closed');
    },
  };
}
