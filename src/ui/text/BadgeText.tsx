import {legibly} from '#/l10n/legible';
import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';

/** What stands in counters and tags. */
const BadgeText = styled.Text.attrs(legibly)`
  ${({theme, maxFontSizeMultiplier}) => setText(theme.typography.notification, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default BadgeText;
