/*
 * Stacks a caption and the given children in a padded column, with the same gap between all of
 * them.
 */
import type {ReactNode} from 'react';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, sizing} from '#/ui/theme/tokens';

const Container = styled.View`
  padding: ${inset.m};
  gap: ${sizing(2)}px;
`;

export function Section({caption, children}: {caption: string; children: ReactNode}) {
  return (
    <Container>
      <Text>{caption}</Text>
      {children}
    </Container>
  );
}
