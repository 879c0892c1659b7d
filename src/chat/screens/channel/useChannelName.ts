import {selectChannelName} from '#/chat/state/channels/chatList';
import {selectChannelType} from '#/chat/state/channels/selectors';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {useAppSelector} from '#/core/store/hooks';

/** A channel's name. That of a one-to-one chat stands on a card, which may have to be fetched. */
export function useChannelName(channelId: string) {
  const isPerson = useAppSelector(state => selectChannelType(state, {channelId}) === 'USER');
  useEnsureVCard(isPerson ? channelId : undefined);
  return useAppSelector(state => selectChannelName(state, {channelId}));
}
