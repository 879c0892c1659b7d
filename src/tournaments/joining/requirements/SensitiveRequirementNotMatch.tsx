/*
 * Fills the screen with a back button at the top and a centered icon, heading and message. The
 * heading is fixed, while the message comes from the caller and is shown unchanged, so it must
 * already be in the user's language. Nothing is loaded or stored here, and the sole action is to
 * go back.
 */
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import Button from '#/ui/buttons/Button';
import {useGoBack} from '#/ui/header/useGoBack';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';
import {Column, MutedText} from '../layout';

/**
 * Takes the height that the back button leaves, so the icon and the texts are centered in that
 * remainder and not in the whole screen.
 */
const CenteredContent = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
  gap: ${space.m};
  padding: ${space.xl};
`;

/** Replaces the page of a tournament that the user isn't allowed to see. */
export function SensitiveRequirementNotMatch({message}: {message: string}) {
  const {formatMessage} = useIntl();
  const goBack = useGoBack();
  return (
    <OptimizedSafeAreaView style={{flex: 1}}>
      <Column>
        <Button
          variant="filled"
          color="alternative"
          icon={appIcons.icon_back}
          isRTLAware
          accessibilityLabel={formatMessage(sharedMessages.back)}
          onPress={goBack}
        />
      </Column>
      <CenteredContent>
        <Icon
          source={appIcons.icon_restricted}
          size={sizing(16)}
          color={white.mediumEmphasis(themeProps)}
        />
        <Heading size={5} style={{textAlign: 'center'}}>
          {formatMessage(sharedMessages.restrictedContent)}
        </Heading>
        <MutedText size="large" style={{textAlign: 'center'}}>
          {message}
        </MutedText>
      </CenteredContent>
    </OptimizedSafeAreaView>
  );
}
