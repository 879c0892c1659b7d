/*
 * A plain view that pads its content by `inset.m`.
 */
import styled from '#/ui/theme/styled';
import {inset} from '#/ui/theme/tokens';

const InsetView = styled.View`
  padding: ${inset.m};
`;

export default InsetView;
