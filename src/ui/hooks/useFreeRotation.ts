import {useFocusEffect} from '@react-navigation/native';
import logger from '#/core/log/logger';
import {orientation} from '#/platform/orientation';

function rotateFreely() {
  orientation.unlock().catch(logger.warn);
  return () => void orientation.lockPortrait().catch(logger.warn);
}

/** Allows landscape while the screen has focus. The rest of the app is locked to portrait. */
export const useFreeRotation = () => useFocusEffect(rotateFreely);
