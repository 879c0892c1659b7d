/*
 * Shows a user's nickname in the color of their highest role in a room. The nickname belongs to
 * the user, while the color is looked up through a member id made from both the room and the user,
 * so the same person can have different colors in different rooms.
 */
import {FormattedMessage} from 'react-intl';
import type {RootState} from '#/app/rootReducer';
import {makeMemberRecordId, type WithChannelId, type WithUserId} from '#/chat/state/ids';
import {
  selectHighestRankingRoleIdForMember,
  selectRole,
  type WithMemberId,
} from '#/chat/state/rooms/selectors';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {selectNickname} from '#/chat/state/vCards/selectors';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import Text from '#/ui/text/Text';

/** Returns the color of the member's highest role. */
export const selectMemberColor = (state: RootState, member: WithMemberId) =>
  selectRole(state, {roleId: selectHighestRankingRoleIdForMember(state, member)})?.color;

export function UserNickname({userId, channelId}: WithUserId & WithChannelId) {
  useEnsureVCard(userId);
  const memberId = makeMemberRecordId({channelId, userId});
  const nickname = useAppSelector(state => selectNickname(state, {userId}));
  const color = useAppSelector(state => selectMemberColor(state, {memberId}));
  // Until a nickname is known, a generic label appears in normal weight.
  return (
    <Text weight={nickname ? 'bold' : 'normal'} style={color ? {color} : undefined}>
      {nickname || <FormattedMessage {...sharedMessages.someone} />}
    </Text>
  );
}
