import {reloadAppAsync} from 'expo';
import {I18nManager} from 'react-native';
import {links} from './links';

export const layoutDirection = {
  /** True while the screens are mirrored. Changes with a restart only. */
  isRightToLeft: I18nManager.isRTL,
  /** Phones take left and right in styles for start and end. */
  needsManualMirroring: false,
  /** The phone's own language would bring the mirrored layout back, if it were still allowed. */
  async restartWith(isRightToLeft: boolean): Promise<void> {
    I18nManager.allowRTL(isRightToLeft);
    I18nManager.forceRTL(isRightToLeft);
    await links.prepareRestart();
    await reloadAppAsync('The layout direction has changed');
  },
  rootProps: {},
};
