import {
  type BottomSheetModal,
  type GestureEventsHandlersHookType,
  useBottomSheetInternal,
  useGestureEventsHandlersDefault,
} from '@gorhom/bottom-sheet';
import {useEffect, useEffectEvent, useLayoutEffect, useRef, useState} from 'react';
import {Keyboard} from 'react-native';
import {backButton} from '#/platform/backButton';
import {useDismissibleOverlay} from '#/ui/overlays';
import {useHideScreensFromScreenReader} from './HiddenBehindSheets';

type Stage = 'closed' | 'opening' | 'open' | 'closing';

type SheetOptions = {
  isVisible: boolean;
  onClose: () => void;
  onModalHide?: () => void;
};

/** By then a sheet has left, unless a finger has caught it. On iPhones it takes 700 ms. */
const CLOSING_MS = 1000;

/**
 * A finger that moves stops a sheet that is sent away under it. The library believes it to be leaving
 * all the same, and would move it no more, neither as the finger lets go nor at the next close.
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

/** React Compiler leaves out each function that names a hook as a value. */
const GESTURE_PROPS = {gestureEventsHandlersHook: useGestures};

/**
 * Keeps a sheet in step with its owner's flag. The sheet can be closed by both: the owner is told
 * once, when it has left. One that is still on its way to the screen can't be closed yet.
 */
export function useSheetVisibility({isVisible, onClose, onModalHide}: SheetOptions) {
  const ref = useRef<BottomSheetModal>(null);
  const [stage, setStage] = useState<Stage>('closed');
  // The library forgets a close that comes while the sheet rises, so it is kept here.
  const [isCloseRequested, setIsCloseRequested] = useState(false);
  const callbacks = useRef({onClose, onModalHide});
  useEffect(() => {
    callbacks.current = {onClose, onModalHide};
  });

  useEffect(() => {
    if (stage === 'closed' && isVisible) {
      setStage('opening');
      setIsCloseRequested(false);
      // An iPhone's keyboard would hide the sheet.
      Keyboard.dismiss();
      ref.current?.present();
    } else if (stage === 'open' && (!isVisible || isCloseRequested)) {
      setStage('closing');
      ref.current?.dismiss();
    }
  }, [isVisible, isCloseRequested, stage]);

  // One that is caught comes back, and the library tells nobody.
  const dismissTimer = useRef<ReturnType<typeof setInterval>>(undefined);
  useEffect(() => {
    if (stage !== 'closing') return;
    dismissTimer.current = setInterval(() => ref.current?.dismiss(), CLOSING_MS);
    return () => clearInterval(dismissTimer.current);
  }, [stage]);

  // The library overlooks one that has only just come, and it would outlive its page.
  const dismissIfOpening = useEffectEvent(() => {
    if (stage === 'opening') ref.current?.dismiss();
  });
  useLayoutEffect(() => () => dismissIfOpening(), []);

  const isPresented = stage !== 'closed';
  useEffect(
    () => (isPresented ? backButton.onPress(() => setIsCloseRequested(true)) : undefined),
    [isPresented],
  );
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
    // Alone in telling of a rise that is over before the script hears of it, as with reduced motion.
    onChange: handleIndexChange,
    onDismiss() {
      // At once: a sheet that is sent away after it has left never opens again.
      clearInterval(dismissTimer.current);
      callbacks.current.onClose();
      callbacks.current.onModalHide?.();
      setStage('closed');
    },
  };
}
