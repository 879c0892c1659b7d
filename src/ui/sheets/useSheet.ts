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

type Owner = {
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
  const letGo: typeof handleOnEnd = (...event) => {
    'worklet';
    stopAnimation();
    handleOnEnd(...event);
  };
  return {...handlers, handleOnEnd: letGo};
};

/** React Compiler leaves out each function that names a hook as a value. */
const GESTURES = {gestureEventsHandlersHook: useGestures};

/**
 * Keeps a sheet in step with its owner's flag. The sheet can be closed by both: the owner is told
 * once, when it has left. One that is still on its way to the screen can't be closed yet.
 */
export function useSheetVisibility({isVisible, onClose, onModalHide}: Owner) {
  const ref = useRef<BottomSheetModal>(null);
  const [stage, setStage] = useState<Stage>('closed');
  // The library forgets a close that comes while the sheet rises, so it is kept here.
  const [isCloseRequested, setIsCloseRequested] = useState(false);
  const owner = useRef({onClose, onModalHide});
  useEffect(() => {
    owner.current = {onClose, onModalHide};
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
  const repeat = useRef<ReturnType<typeof setInterval>>(undefined);
  useEffect(() => {
    if (stage !== 'closing') return;
    repeat.current = setInterval(() => ref.current?.dismiss(), CLOSING_MS);
    return () => clearInterval(repeat.current);
  }, [stage]);

  // The library overlooks one that has only just come, and it would outlive its page.
  const leave = useEffectEvent(() => {
    if (stage === 'opening') ref.current?.dismiss();
  });
  useLayoutEffect(() => () => leave(), []);

  const isUp = stage !== 'closed';
  useEffect(() => (isUp ? backButton.onPress(() => setIsCloseRequested(true)) : undefined), [isUp]);
  useDismissibleOverlay(isUp, () => setIsCloseRequested(true));
  useHideScreensFromScreenReader(stage === 'open');

  function noteRise(toIndex: number) {
    if (toIndex >= 0) setStage(now => (now === 'opening' ? 'open' : now));
  }
  return {
    ref,
    ...GESTURES,
    onAnimate: (_: number, toIndex: number) => noteRise(toIndex),
    // Alone in telling of a rise that is over before the script hears of it, as with reduced motion.
    onChange: noteRise,
    onDismiss() {
      // At once: a sheet that is sent away after it has left never opens again.
      clearInterval(repeat.current);
      owner.current.onClose();
      owner.current.onModalHide?.();
      setStage('closed');
    },
  };
}
