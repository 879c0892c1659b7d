import type {ReactNode} from 'react';
import {canOpenExternalUrl} from '#/core/externalUrls';
import Text, {type TextSize} from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {primary} from '#/ui/theme/tokens';
import {textServices} from './textServices';

const LinkText = styled(Text)`
  color: ${primary.enabled};
`;

type Props = {
  url: string;
  /** Where the link is shown. This has no effect, because both variants look the same. */
  variant?: 'chat' | 'paragraph';
  size?: TextSize;
  /** Called before the URL is opened, but not if it can't be opened. */
  onPress?: (url: string) => void;
  children?: ReactNode;
};

export default function Link({url, size, onPress, children}: Props) {
  const openLink = async () => {
    if (!(await canOpenExternalUrl(url))) return;
    onPress?.(url);
    await textServices.openUrl(url);
  };
  return (
    <LinkText accessibilityRole="link" size={size} onPress={() => openLink().catch(() => {})}>
      {children}
    </LinkText>
  );
}
