import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';

/** A box with space on all sides. */
const InsetView = styled.View`
  padding: ${inset.m};
`;

export default InsetView;
