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
  /** At its far end: a count, or "See all". */
  endSlot?: ReactNode;
};

/** Stands over a part of a list or page. It brings its own distance from the screen's sides. */
export const SectionHeading = ({children, endSlot}: Props) => (
  <Row>
    <Title size={6}>{children}</Title>
    {endSlot}
  </Row>
);
