import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {themeProps} from '#/ui/theme/styled';
import {premium} from '#/ui/theme/tokens';

/** The check mark at the end of the selected row. */
export const RowCheck = () => (
  <Icon source={appIcons.icon_check_alone} color={premium.enabled(themeProps)} />
);
