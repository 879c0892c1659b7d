/*
 * Shows a centred panel with a title, an optional subtitle and any further content. The same title
 * and subtitle are also passed on for screen readers.
 */
import type {ReactNode} from 'react';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {inset, space, theme} from '#/ui/theme/tokens';

const Panel = styled.View`
  align-items: center;
  gap: ${space.xs};
  padding: ${inset.m};
  margin-bottom: ${space.m};
  border-radius: ${space.xs};
  background-color: ${theme.base};
`;
/**
 * The panel centres its children instead of stretching them, so the maximum width makes long texts
 * wrap inside it.
 */
const centeredStyle = {textAlign: 'center', maxWidth: '100%'} as const;

interface Props {
  title: string;
  subtitle?: string;
  children?: ReactNode;
}

/** Displays what the match is waiting for, and announces it to screen reader users. */
export function MatchNotice({title, subtitle, children}: Props) {
  // An empty subtitle counts as missing, so no stray comma is announced. The children aren't part
  // of the announcement.
  useScreenReaderAnnouncement(subtitle ? `${title}, ${subtitle}` : title);
  return (
    <Panel>
      <Text size="large" weight="bold" style={centeredStyle}>
        {title}
      </Text>
      {subtitle ? <Subtitle style={centeredStyle}>{subtitle}</Subtitle> : null}
      {children}
    </Panel>
  );
}
