/*
 * Lists what a player still has to do after joining, as three steps with an icon, and leads on to
 * inviting others. The sheet doesn't decide when it opens: its visibility comes from the team
 * banner, under the name onboarding. Its button writes the next sheet's name to that same state,
 * so the player moves from one sheet to the other without closing anything by hand.
 */
import type {ReactNode} from 'react';
import {FormattedMessage, useIntl} from 'react-intl';
import {getSetting} from '#/core/config/settings';
import {sharedMessages} from '#/l10n/sharedMessages';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import type {AssetImage} from '#/ui/media/assetImage';
import {Icon} from '#/ui/media/Icon';
import Link from '#/ui/richtext/Link';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock from '#/ui/text/TextBlock';
import {themeProps} from '#/ui/theme/styled';
import {white} from '#/ui/theme/tokens';
import {BannerSheet, useBannerSheet} from '../banner/BannerSheet';
import {useTeamBanner} from '../banner/context';
import {Column, MutedText} from '../layout';

/**
 * The children are wrapped in muted text as a subtitle, so a step can hold a plain string or a
 * message that contains a link.
 */
const OnboardingStep = ({
  icon,
  title,
  children,
}: {
  icon: AssetImage;
  title: string;
  children: ReactNode;
}) => (
  <ListContent
    isTopAligned
    leftSlot={<Icon source={icon} color={white.full(themeProps)} />}
    middleSlot={
      <TextBlock
        style={{maxWidth: '100%'}}
        title={title}
        subtitle={<MutedText>{children}</MutedText>}
      />
    }
  />
);

/**
 * Used as the value for the a tag of a translated message, so children is the text which the
 * translation puts inside the tag. The key is needed because the link becomes part of a list of
 * nodes. The address is read on each call rather than when the module loads.
 */
const renderCommunityLink = (children: ReactNode[]) => (
  <Link key="link" variant="paragraph" url={getSetting('__COMMUNITY_INVITE_URL__')}>
    {children}
  </Link>
);

/** Explains the next steps after joining. */
export function OnboardingSheet() {
  const {formatMessage} = useIntl();
  const {setCurrentBottomSheet} = useTeamBanner();
  // The name has to match the one passed to setCurrentBottomSheet after joining, or the sheet
  // would not open.
  const sheet = useBannerSheet('onboarding');
  // Serves as both the heading of the sheet and the label of its button.
  const title = formatMessage(sharedMessages.completeRegistration);
  return (
    <BannerSheet {...sheet} title={title}>
      <Column>
        <MutedText size="large">{formatMessage(sharedMessages.nextSteps)}..</MutedText>
        <OnboardingStep
          icon={appIcons.icon_discord}
          title={formatMessage(sharedMessages.joinOurDiscord)}
        >
          <FormattedMessage {...sharedMessages.joinDiscordHere} values={{a: renderCommunityLink}} />
        </OnboardingStep>
        <OnboardingStep
          icon={appIcons.icon_team_filled}
          title={formatMessage(sharedMessages.invitePlayers)}
        >
          {formatMessage(sharedMessages.invitePlayersInNextScreen)}
        </OnboardingStep>
        <OnboardingStep
          icon={appIcons.icon_check_circle}
          title={formatMessage(sharedMessages.getReady)}
        >
          {formatMessage(sharedMessages.youMustCompleteAllRegistrationSteps)}
        </OnboardingStep>
        <WideButton onPress={() => setCurrentBottomSheet('inviteSheet')}>{title}</WideButton>
      </Column>
    </BannerSheet>
  );
}
