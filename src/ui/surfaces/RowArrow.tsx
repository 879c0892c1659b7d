import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';

/** The arrow at the end of a row that opens another screen. */
export const RowArrow = () => (
  <Icon source={appIcons.icon_arrow_right} color={white.mediumEmphasis(themeProps)} isRTLAware />
);
