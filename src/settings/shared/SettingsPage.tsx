/*
 * Provides the scrolling page for settings lists, with bottom padding from `useBottomPadding`, and
 * a separate padded container for the rows inside it.
 */
import type {ReactNode} from 'react';
import {ScrollView} from 'react-native';
import {ROW_INSET, useBottomPadding} from '#/ui/async/screenPadding';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';

export function SettingsPage({children}: {children: ReactNode}) {
  const paddingBottom = useBottomPadding();
  return <ScrollView contentContainerStyle={{paddingBottom}}>{children}</ScrollView>;
}

export const SettingsRows = styled.View`
  padding: ${space.s} ${ROW_INSET}px;
`;
