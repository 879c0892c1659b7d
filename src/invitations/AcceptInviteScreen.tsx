/*
 * Shows what an invite link leads to and lets the player accept or leave. The code from the route
 * goes to a championship hook and a hub hook, and the type of the loaded invite decides whose
 * content appears. Until then, or if that fails, the same frame holds a loading, invalid-link or
 * error view. Each of these views has a way out, so the player is not held here by a bad link or a
 * lost connection.
 */
import {useIsFocused} from '@react-navigation/native';
import {Image} from 'expo-image';
import {useIntl} from 'react-intl';
import {ScrollView, StyleSheet} from 'react-native';
import {selectIsOnline} from '#/core/device/connectivity';
import {useBackgroundRefetch} from '#/core/device/useBackgroundRefetch';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {refetch} from '#/ui/async/loadingState';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {WideButton} from '#/ui/buttons/WideButton';
import {useGoBack} from '#/ui/header/useGoBack';
import {useIgnoreSwipeBack} from '#/ui/hooks/useIgnoreSwipeBack';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {hex_wall} from '#/ui/media/landingImages';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {borderRadii, space, theme, white} from '#/ui/theme/tokens';
import {ChampionshipInvite} from './championship/ChampionshipInvite';
import {useAcceptChampionshipInvite} from './championship/useAcceptChampionshipInvite';
import {HubInviteContent} from './hub/HubInviteContent';
import {useAcceptHubInvite} from './hub/useAcceptHubInvite';
import {InviteBaseActions} from './InviteBaseActions';

const ScreenContainer = styled.View`
  flex: 1;
  background-color: ${theme.body};
`;
/**
 * Stands in for the invite's details while they load, so that the buttons don't sit alone at the
 * bottom.
 */
const MetadataPlaceholder = styled.View`
  height: 156px;
  border-radius: ${borderRadii.m};
  background-color: ${theme.base};
`;
const MessageBlock = styled.View`
  align-items: center;
  gap: ${space.s};
  padding-bottom: ${space.m};
`;
const Headline = styled(Heading).attrs({size: 4})`
  text-align: center;
`;
const Message = styled(Text)`
  text-align: center;
  color: ${white.highEmphasis};
`;

/**
 * `flexGrow` makes short content fill the scroll view, so `flex-end` can push it to the bottom.
 * Content that is taller than the screen scrolls as usual.
 */
const styles = StyleSheet.create({
  background: {position: 'absolute', top: 0, width: '100%', height: '80%'},
  content: {flexGrow: 1, justifyContent: 'flex-end', gap: SCREEN_PADDING, padding: SCREEN_PADDING},
});

/**
 * Offers no retry, unlike `ErrorContent`, because loading an invalid or expired link again would
 * not help. Leaving is the only action.
 */
function InvalidLinkContent({onLeave}: {onLeave: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <>
      <MessageBlock>
        <Icon source={appIcons.icon_restricted} size={80} />
        <Headline isScreenTitle>{formatMessage(sharedMessages.invalidLink)}</Headline>
        <Message>{formatMessage(sharedMessages.theLinkIsInvalidOrExpired)}</Message>
      </MessageBlock>
      <WideButton onPress={onLeave}>{formatMessage(sharedMessages.returnToHomepage)}</WideButton>
    </>
  );
}

function ErrorContent({onRetry, onLeave}: {onRetry: () => void; onLeave: () => void}) {
  // Being offline only adds an explanation. The retry button stays usable either way.
  const isOnline = useAppSelector(selectIsOnline);
  const {formatMessage} = useIntl();
  return (
    <>
      <MessageBlock>
        <Headline isScreenTitle>{formatMessage(sharedMessages.somethingWentWrong)}</Headline>
        {!isOnline && <Message>{formatMessage(sharedMessages.youAreOffline)}</Message>}
      </MessageBlock>
      <InviteBaseActions onIgnore={onLeave}>
        <WideButton onPress={onRetry}>{formatMessage(sharedMessages.retry)}</WideButton>
      </InviteBaseActions>
    </>
  );
}

/**
 * Keeps the accept button in place but disabled, since there is no invite to accept yet. The
 * ignore action already works.
 */
function LoadingContent({onLeave}: {onLeave: () => void}) {
  const {formatMessage} = useIntl();
  return (
    <>
      <MetadataPlaceholder />
      <InviteBaseActions onIgnore={onLeave}>
        <WideButton disabled>{formatMessage(sharedMessages.accept)}</WideButton>
      </InviteBaseActions>
    </>
  );
}

/**
 * Picks one view by early returns, so their order matters: loading comes first, then the invalid
 * link, then the type of the invite, and last the error. An error is therefore shown only if no
 * championship or hub invite is there to display.
 */
function InviteContent({code}: {code?: string}) {
  const {formatMessage} = useIntl();
  // Both hooks run for every code, because hooks can't be called conditionally and the type is not
  // known before the invite has loaded.
  const championshipInvite = useAcceptChampionshipInvite(code);
  // `invite` comes from the hub hook but also identifies championship invites. The remaining
  // fields stay together in `hubInvite` and are used for the hub view and the loading check.
  const {invite, inviteRequest, isInvalidLink, ...hubInvite} = useAcceptHubInvite(code);
  const goBack = useGoBack();
  // Requests the invite again in the background only if the last request failed. An invite that
  // has loaded is left as it is.
  useBackgroundRefetch(options => inviteRequest.error && inviteRequest.revalidate(options));

  // Waits for both hooks, so the view of one type can't appear while the other hook is still
  // loading.
  if (championshipInvite.isLoading || hubInvite.isLoading)
    return <LoadingContent onLeave={goBack} />;
  if (isInvalidLink) return <InvalidLinkContent onLeave={goBack} />;
  if (invite?.entity?.type === 'championship')
    return <ChampionshipInvite {...championshipInvite} />;
  if (invite?.entity?.type === 'hub') {
    return (
      <>
        <HubInviteContent hub={hubInvite.hub} invite={invite} />
        <InviteBaseActions errors={hubInvite.errors} onIgnore={hubInvite.onIgnore}>
          <WideButton isLoading={hubInvite.isAcceptingInvite} onPress={hubInvite.onAccept}>
            {formatMessage(sharedMessages.joinHub)}
          </WideButton>
        </InviteBaseActions>
      </>
    );
  }
  // Reached if there is no invite of a known type. Without an error the loading view stays, and
  // the player can still leave from it.
  return inviteRequest.error ? (
    <ErrorContent onRetry={() => refetch(inviteRequest)} onLeave={goBack} />
  ) : (
    <LoadingContent onLeave={goBack} />
  );
}

export function AcceptInvite({route}: ScreenProps<'AcceptInvite'>) {
  // The route may have been opened without parameters. The code is then undefined, which both
  // hooks receive as it is.
  const code = route.params?.inviteCode;
  // Passing the focus state instead of `true` ties this behavior to the time when the screen is in
  // front, so it doesn't extend to a screen opened above it.
  useIgnoreSwipeBack(useIsFocused());
  return (
    <ScreenContainer>
      <Image source={hex_wall} contentFit="cover" accessibilityLabel="" style={styles.background} />
      <OptimizedSafeAreaView style={{flex: 1}}>
        <ScrollView alwaysBounceVertical={false} contentContainerStyle={styles.content}>
          {/* The key resets all state if another invite link opens in this screen. */}
          <InviteContent key={code} code={code} />
        </ScrollView>
      </OptimizedSafeAreaView>
    </ScreenContainer>
  );
}
