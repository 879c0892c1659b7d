/*
 * Lays out an invite to a tournament team from the one object that `useAcceptChampionshipInvite`
 * returns. That object is spread into both the metadata card and the base actions, so its keys
 * have to keep matching the props of both. The main button takes its label, action and loading
 * state from the same object, so the step is chosen in the hook and this component only adapts the
 * look to it.
 */
import type {ReactNode} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {getSetting} from '#/core/config/settings';
import {TEAM_FULL} from '#/hubs/data/invitations/errors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Link from '#/ui/richtext/Link';
import Panel from '#/ui/surfaces/Panel';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {InviteBaseActions} from '../InviteBaseActions';
import {InfoHolder} from '../InviteCard';
import {InviteMetadata} from './InviteMetadata';
import type {useAcceptChampionshipInvite} from './useAcceptChampionshipInvite';

/**
 * Fills the `a` tag of the translated message; react-intl passes the tag's content as `children`.
 */
const renderCommunityLink = (children: ReactNode) => (
  <Link url={getSetting('__COMMUNITY_INVITE_URL__')}>{children}</Link>
);

/** Links to the community's Discord server, where players can look for a new team. */
function DiscordPanel() {
  const {formatMessage} = useIntl();
  return (
    <InfoHolder>
      <Icon source={appIcons.icon_discord} color={white.full(themeProps)} />
      <TextBlock
        style={{flex: 1}}
        title={formatMessage(sharedMessages.joinPUBGMDiscord)}
        subtitle={
          <Subtitle>
            <FormattedMessage
              {...sharedMessages.joinDiscordHere}
              values={{a: renderCommunityLink}}
            />
          </Subtitle>
        }
      />
    </InfoHolder>
  );
}

export function ChampionshipInvite(invite: ReturnType<typeof useAcceptChampionshipInvite>) {
  const {formatMessage} = useIntl();
  // True once the player has left their old team and accepting has then failed. Only in this state
  // can the button be disabled here, because only then does it depend on `isJoinButtonEnabled`.
  const {isRejoining} = invite;
  return (
    <>
      {invite.hasAlreadyJoined && (
        <Panel
          variant="warning"
          title={formatMessage(sharedMessages.youAreAlreadyInATeam)}
          subtitle={formatMessage(sharedMessages.youNeedToLeaveTeamToAcceptInvite)}
        />
      )}
      <InviteMetadata {...invite}>
        {isRejoining && invite.errorAcceptingInvite === TEAM_FULL && <DiscordPanel />}
      </InviteMetadata>
      <InviteBaseActions {...invite}>
        <WideButton
          variant={isRejoining ? 'outline' : 'filled'}
          disabled={isRejoining && !invite.isJoinButtonEnabled}
          isLoading={invite.primaryButtonLoading}
          onPress={invite.primaryButtonAction}
        >
          {formatMessage(invite.primaryButtonText)}
        </WideButton>
      </InviteBaseActions>
    </>
  );
}
