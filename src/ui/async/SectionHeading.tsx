import type {ReactNode} from 'react';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import {SCREEN_PADDING} from './screenPadding';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
  padding: ${space.m} ${SCREEN_PADDING}px ${space.xs};
`;
const Title = styled(Heading)`
  flex: 1;
`;

type Props = {
  children: ReactNode;
  /** Shown at the end of the line, for example a count or a "See all" button. */
  endSlot?: ReactNode;
};

/** The heading of a section in a list or page. It includes the padding to the screen's edges. */
export const SectionHeading = ({children, endSlot}: Props) => (
  <Row>
    <Title size={6}>{children}</Title>
    {endSlot}
  </Row>
);
