/*
 * Draws the invite card with a bordered row for the tournament, and puts `children` below that row
 * but still inside the card.
 */
import type {ReactNode} from 'react';
import Overline from '#/ui/text/Overline';
import TextBlock from '#/ui/text/TextBlock';
import {InfoHolder, InviteCard} from '../InviteCard';

type Props = {
  championshipName?: string;
  inviterNickname?: string;
  /**
   * If this is missing, the row gets no `Overline` element at all.
   */
  startsIn?: ReactNode;
  subtitle?: string;
  children?: ReactNode;
};

export const InviteMetadata = ({
  championshipName,
  inviterNickname,
  startsIn,
  subtitle,
  children,
}: Props) => (
  <InviteCard inviter={inviterNickname}>
    <InfoHolder>
      <TextBlock
        style={{flex: 1}}
        overline={startsIn && <Overline>{startsIn}</Overline>}
        title={championshipName}
        subtitle={subtitle}
      />
    </InfoHolder>
    {children}
  </InviteCard>
);
