import {reloadAppAsync} from 'expo';
import {I18nManager} from 'react-native';
import {links} from './links';

export const layoutDirection = {
  /** Whether the layout is mirrored. Only a restart can change this. */
  isRightToLeft: I18nManager.isRTL,
  /** False, because React Native swaps `left` and `right` in styles on phones. */
  needsManualMirroring: false,
  /** Calls `allowRTL` too, because the phone's language could otherwise mirror the layout again. */
  async restartWith(isRightToLeft: boolean): Promise<void> {
    I18nManager.allowRTL(isRightToLeft);
    I18nManager.forceRTL(isRightToLeft);
    await links.prepareRestart();
    await reloadAppAsync('The layout direction has changed');
  },
  rootProps: {},
};
