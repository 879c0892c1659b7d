import styled from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {setText} from './setText';
import {written} from './written';

/** What stands in counters and tags. */
const BadgeText = styled.Text.attrs(written)`
  ${({theme, maxFontSizeMultiplier}) => setText(theme.typography.notification, maxFontSizeMultiplier)}
  color: ${white.full};
`;

export default BadgeText;
