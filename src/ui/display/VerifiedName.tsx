import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing, space} from '#/ui/theme/tokens';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
  max-width: 100%;
`;
const Name = styled(Text)`
  flex-shrink: 1;
`;

/** A name with an optional verified icon. Long names are truncated, so the icon stays visible. */
export const VerifiedName = ({name, verified}: {name?: string; verified?: boolean}) => (
  <Row>
    <Name size="large" weight="bold" numberOfLines={1}>
      {name}
    </Name>
    {verified ? <Icon source={appIcons.icon_verified} size={sizing(4)} testID="verified" /> : null}
  </Row>
);
