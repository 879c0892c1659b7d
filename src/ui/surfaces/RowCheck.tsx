import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {themeProps} from '#/ui/theme/styled';
import {premium} from '#/ui/theme/tokens';

/** At the end of the row that is chosen. */
export const RowCheck = () => (
  <Icon source={appIcons.icon_check_alone} color={premium.enabled(themeProps)} />
);
