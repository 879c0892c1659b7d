import {useSpoken} from '#/ui/hooks/useSpoken';
import styled from '#/ui/theme/styled';
import {common} from '#/ui/theme/tokens';
import Text from './Text';

const Centred = styled(Text)`
  text-align: center;
  color: ${common.error};
`;

/** Tells above a button that what it did has failed. */
export function Failure({children}: {children: string}) {
  useSpoken(children);
  return <Centred>{children}</Centred>;
}
