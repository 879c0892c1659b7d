import {reloadAppAsync} from 'expo';
import {I18nManager} from 'react-native';
import {links} from './links';

export const layoutDirection = {
  /** Whether the layout is mirrored. Only a restart can change this. */
  isRightToLeft: I18nManager.isRTL,
  /** Whether the app must swap left and right in its styles. On phones, React Native does this. */
  needsManualMirroring: false,
  /**
   * Restarts the app with the given direction. `forceRTL(false)` alone isn't enough, because the
   * phone's language could still mirror the layout. `allowRTL(false)` prevents this.
   */
  async restartWith(isRightToLeft: boolean): Promise<void> {
    I18nManager.allowRTL(isRightToLeft);
    I18nManager.forceRTL(isRightToLeft);
    await links.prepareRestart();
    await reloadAppAsync('The layout direction has changed');
  },
  rootProps: {},
};
