/*
 * Draws the card for a hub invite: avatar, hub name, game label and member count. The invite is
 * required but the hub is optional, so the card can render before the hub has loaded and fills in
 * as data arrives. The hub's game id drives a games request, and the label is then read from the
 * store.
 */
import {FormattedMessage, type IntlShape, useIntl} from 'react-intl';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortName} from '#/games/data/accounts/selectors';
import {useGetGames} from '#/games/data/config/hooks';
import {selectGameLongLabel} from '#/games/data/config/selectors';
import type {Hub} from '#/hubs/data/hub/types';
import type {InviteRecord} from '#/hubs/data/invitations/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Avatar} from '#/ui/avatar/Avatar';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {space, theme} from '#/ui/theme/tokens';
import {InfoHolder, InviteCard} from '../InviteCard';

const InfoTextHolder = styled.View`
  flex: 1;
  gap: ${space.xs};
`;
/**
 * `flex-start` keeps the background as wide as its text instead of stretching it across the
 * column.
 */
const MembersHolder = styled.View`
  align-self: flex-start;
  padding: ${space.xs} ${space.s};
  border-radius: ${space.m};
  background-color: ${theme.alt2};
`;

/** Shortens numbers above 1000, for example to "1.1K". */
export const formatMemberCount = (count: number, {formatNumber}: IntlShape): string =>
  count > 1000 ? `${formatNumber(Math.round(count / 100) / 10)}K` : formatNumber(count);

export function HubInviteContent({hub, invite}: {hub?: Hub; invite: InviteRecord}) {
  const intl = useIntl();
  // Without a hub this is undefined. The label selector then returns undefined too, and no
  // subtitle is rendered.
  const gameId = hub?.game;
  useGetGames(() => ({game: skipIfMissing(gameId)}));
  // The long label wins, and the short name is used only when the long label is empty or absent.
  const gameLabel = useAppSelector(
    state =>
      gameId && (selectGameLongLabel(state, {gameId}) || selectGameShortName({gameId})(state)),
  );
  // A missing hub gives `Number(undefined)`, which is NaN, so the finite check below hides the
  // badge, while a count of 0 still shows. As an example of the formatting, 1149 becomes 11.49,
  // rounds to 11 and appears as "1.1K", but exactly 1000 is written in full.
  const memberCount = Number(hub?.currentPlayersJoined);
  return (
    <InviteCard inviter={invite.inviter?.nickname}>
      <InfoHolder>
        <Avatar src={hub?.avatar} size={44} />
        <InfoTextHolder>
          <Heading size={6}>{hub?.name ?? invite.entity?.name}</Heading>
          {gameLabel ? <Subtitle>{gameLabel}</Subtitle> : null}
          {Number.isFinite(memberCount) && (
            <MembersHolder>
              <Text size="small">
                <FormattedMessage
                  {...sharedMessages.numberMembers}
                  values={{
                    number: (
                      <Text key="number" size="small" weight="bold">
                        {formatMemberCount(memberCount, intl)}
                      </Text>
                    ),
                  }}
                />
              </Text>
            </MembersHolder>
          )}
        </InfoTextHolder>
      </InfoHolder>
    </InviteCard>
  );
}
