import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import styled from '#/ui/theme/styled';
import {common} from '#/ui/theme/tokens';
import Text from './Text';

const CenteredText = styled(Text)`
  text-align: center;
  color: ${common.error};
`;

/** An error message above a button, which is also announced to screen readers. */
export function ErrorText({children}: {children: string}) {
  useScreenReaderAnnouncement(children);
  return <CenteredText>{children}</CenteredText>;
}
