import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {themed} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';

/** At the end of a row that leads to another screen. */
export const RowArrow = () => (
  <Icon source={appIcons.icon_arrow_right} color={white.mediumEmphasis(themed)} isRTLAware />
);
