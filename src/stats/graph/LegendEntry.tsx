import type {ReactNode} from 'react';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;
const Marker = styled.View`
  width: ${sizing(3)}px;
  height: ${sizing(3)}px;
  border-radius: ${sizing(1.5)}px;
`;

/** Shows the color of a line next to the line's value. */
export const LegendEntry = ({color, children}: {color: string; children: ReactNode}) => (
  <Row>
    <Marker style={{backgroundColor: color}} />
    {children}
  </Row>
);
