import {useFocusEffect} from '@react-navigation/native';
import logger from '#/core/log/logger';
import {orientation} from '#/platform/orientation';

function rotateFreely() {
  orientation.unlock().catch(logger.warn);
  return () => void orientation.lockPortrait().catch(logger.warn);
}

/** Lets the device turn while the screen has focus. The rest of the app stands upright. */
export const useFreeRotation = () => useFocusEffect(rotateFreely);
