import {FlashList} from '@shopify/flash-list';
import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import {FriendListItem} from '#/chat/screens/people/FriendListItem';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import type {WithChannelId} from '#/chat/state/ids';
import * as select from '#/chat/state/rooms/selectors';
import type {ChannelGroup} from '#/chat/state/rooms/types';
import {useAppSelector} from '#/core/store/hooks';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import {SectionHeading} from '#/ui/async/SectionHeading';
import {ROW_INSET, useBottomPadding} from '#/ui/async/screenPadding';
import {SecondaryText} from '#/ui/text/SecondaryText';

/** Returns the groups of a room's member list, such as the online members with a certain role. */
export const selectChannelGroupsForChannel = (state: RootState, channel: WithChannelId) =>
  select
    .selectMetaChannelGroups(state, channel)
    ?.flatMap(groupId => select.selectChannelGroup(state, {groupId}) ?? [])
    .filter(({isUnused}) => !isUnused) ?? [];

/** A group, which is shown as a heading, or the record id of a member. */
type MemberListItem = ChannelGroup | string;

/** The members of a room. Online members are grouped by role, and offline members come last. */
export function ChatMemberList({route: {params}}: ScreenProps<'ChatMemberList'>) {
  const paddingBottom = useBottomPadding();
  const groups = useAppSelector(
    state => selectChannelGroupsForChannel(state, params),
    shallowEqual,
  );
  return (
    <FlashList
      data={groups.flatMap((group): MemberListItem[] => [group, ...group.members])}
      keyExtractor={item => (typeof item === 'string' ? item : `group ${item.group}`)}
      getItemType={item => typeof item}
      renderItem={({item}) =>
        typeof item === 'string' ? <ChatMemberRow memberId={item} /> : <SectionTitle group={item} />
      }
      contentContainerStyle={{paddingBottom}}
    />
  );
}

function SectionTitle({group: {title, role, members}}: {group: ChannelGroup}) {
  const {formatNumber} = useIntl();
  const translate = useTranslateSafeMessage();
  // Don't translate the title of a role, because the organizer wrote it.
  const name = role ? title : translate({id: title});
  const count = members.length > 0 && ` ${formatNumber(members.length)}`;
  return (
    <SectionHeading>
      {name.replace(/(^|\s)\S/g, initial => initial.toUpperCase())}
      {count && <SecondaryText>{count}</SecondaryText>}
    </SectionHeading>
  );
}

function ChatMemberRow({memberId}: select.WithMemberId) {
  const member = useAppSelector(state => select.selectMember(state, {memberId}));
  const openProfile = useOpenProfile();
  if (!member) return null;
  return (
    <FriendListItem
      id={member.userId}
      channelId={member.channelId}
      onPress={openProfile}
      style={{marginHorizontal: ROW_INSET}}
    />
  );
}
