import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {borderRadii, space, theme} from '#/ui/theme/tokens';

const Card = styled.View`
  align-self: stretch;
  gap: ${space.m};
  padding: ${space.m};
  border-radius: ${borderRadii.m};
  background-color: ${theme.base};
`;
const InviteHeadline = styled(Heading)`
  text-align: center;
`;

/** A bordered row in the card. It shows information such as the name of the tournament. */
export const InfoHolder = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.m};
  padding: ${space.m};
  border: 1px solid ${theme.alt2};
  border-radius: ${borderRadii.m};
`;

export function InviteCard({inviter = '', children}: {inviter?: string; children: ReactNode}) {
  const {formatMessage} = useIntl();
  return (
    <Card>
      <InviteHeadline size={6}>
        {formatMessage(sharedMessages.userInvite, {
          name: inviter,
          // Leave out the name of the tournament or hub, because the card shows it below.
          referenceType: '',
          referenceName: '',
        }).trim()}
      </InviteHeadline>
      {children}
    </Card>
  );
}
