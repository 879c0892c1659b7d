import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {MessageEditor} from '#/chat/screens/composer/MessageEditor';
import {FailureAnnouncer, MessageAnnouncer} from '#/chat/screens/stream/MessageAnnouncer';
import {Messages} from '#/chat/screens/stream/Messages';
import {CenteredNotice, RetryBanner, Spinner, StreamNotice} from '#/chat/screens/stream/notices';
import {useMarkAsRead} from '#/chat/screens/stream/useMessages';
import {selectChannelName} from '#/chat/state/channels/sidebarChannels';
import type {WithChannelId} from '#/chat/state/ids';
import {useAppState} from '#/core/device/useAppState';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {isDesktop} from '#/platform/desktop';
import {SCREEN_PADDING, useBottomPadding} from '#/ui/async/screenPadding';
import EmptyState from '#/ui/states/EmptyState';
import styled from '#/ui/theme/styled';
import {theme} from '#/ui/theme/tokens';
import {useGetBlockStatusForEntity} from '#/users/data/blocks/hooks';
import {Composing} from './Composing';
import {type ChannelParams, useChannel} from './useChannel';

const Surface = styled.View`
  flex: 1;
  background-color: ${theme.body};
`;

type Props = ChannelParams & {
  /** Must be false while the messages aren't visible, for example in a closed drawer. */
  shouldMarkAsRead: boolean;
};

/** A complete chat with its messages and composer. Fills its parent. */
export const Channel = (props: Props) => (
  <Surface>
    {/* The key resets the typed text, upload and scroll position when the channel changes. */}
    <ChannelContent key={props.channelId} {...props} />
  </Surface>
);

function ChannelContent({shouldMarkAsRead, ...channelParams}: Props) {
  const {formatMessage} = useIntl();
  const {channelId} = channelParams;
  const {view, isDisconnected, isRetrying, isFocused, isBlocked, retry} = useChannel(channelParams);
  const isOpen = shouldMarkAsRead && isFocused;
  const isInForeground = useAppState() !== 'background';
  const isShown = view === 'shown';
  const isBeingRead = isOpen && isShown && isInForeground;
  useMarkAsRead(channelId, isBeingRead);

  if (!isShown) {
    return (
      <CenteredNotice>
        {view === 'loading' && <Spinner />}
        {view === 'notMember' && <EmptyState title={formatMessage(sharedMessages.notRoomMember)} />}
        {view === 'failed' && (
          <EmptyState
            title={formatMessage(sharedMessages.somethingWentWrong)}
            primaryButton={{title: formatMessage(sharedMessages.retry), onPress: retry}}
          />
        )}
      </CenteredNotice>
    );
  }
  return (
    <>
      {isDisconnected && <RetryBanner onRetry={retry} isLoading={isRetrying} />}
      <Messages channelId={channelId} />
      {isBeingRead && <MessageAnnouncer channelId={channelId} />}
      {isOpen && <FailureAnnouncer channelId={channelId} />}
      {isBlocked ? (
        <BlockedNotice channelId={channelId} />
      ) : (
        <>
          <Composing channelId={channelId} isAnimated />
          {/* On a desktop, a chat always starts with the focus in its composer, because input methods
              such as the Japanese one don't work without it. */}
          <MessageEditor autofocus={isDesktop && isOpen} channelId={channelId} />
        </>
      )}
    </>
  );
}

/** Replaces the composer if the player has blocked the other user. */
function BlockedNotice({channelId}: WithChannelId) {
  const {formatMessage} = useIntl();
  const name = useAppSelector(state => selectChannelName(state, {channelId})) ?? '';
  const userId = useAppSelector(selectCurrentUserId);
  // The player might have unblocked the other user on another device, and no realtime event reports
  // that.
  useGetBlockStatusForEntity(
    () => ({userId: skipIfMissing(userId), entityId: channelId, entityType: 'user'}),
    {staleTime: 0, isBackground: true},
  );
  return (
    <StreamNotice style={{paddingTop: SCREEN_PADDING, paddingBottom: useBottomPadding()}}>
      {formatMessage(sharedMessages.youBlockedEntity, {name})}
    </StreamNotice>
  );
}
