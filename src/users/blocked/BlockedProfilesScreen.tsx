/*
 * Shows the social blocks of the current user and lets the user remove each one after a
 * confirmation. The screen loads the list page by page, and each row sends its own unblock
 * request. A row doesn't edit the list: the change count in the store tells the screen to refetch.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {AsyncList} from '#/ui/async/AsyncList';
import {useRefetchOnChange} from '#/ui/async/useRefetchOnChange';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {VerifiedName} from '#/ui/display/VerifiedName';
import {useAlerts} from '#/ui/feedback/useAlerts';
import ListContent from '#/ui/surfaces/ListContent';
import {useGetPaginatedBlocks, useUnblockEntity} from '#/users/data/blocks/hooks';
import {selectBlockChangeCount} from '#/users/data/blocks/selectors';
import {type BlockRecord, BlockType} from '#/users/data/blocks/types';

/**
 * The props are a whole block record. It has two types: the one inside `blocked` is the kind of
 * profile, and the outer one is the kind of block, renamed to keep them apart.
 */
function BlockedEntityItem({
  blocked: {id, type, name = '', avatar, verified},
  type: blockType,
}: BlockRecord) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {confirm} = useAlerts();
  const userId = useAppSelector(selectCurrentUserId);
  const {dispatchRequest, isLoading} = useUnblockEntity();
  const unblockLabel = formatMessage(sharedMessages.unblock);
  const confirmAndUnblock = async () => {
    if (
      await confirm(
        formatMessage(sharedMessages.confirmUnblockEntity, {name}),
        formatMessage(sharedMessages.unblockBody),
        unblockLabel,
      )
    ) {
      // `skipIfMissing` runs only when the request hook calls this function, not when the button
      // is pressed without confirmation. The block type comes from the record, so the request
      // names the same block that the row shows.
      dispatchRequest(() => ({
        userId: skipIfMissing(userId),
        entityId: id,
        entityType: type,
        blockType,
      }));
    }
  };
  // Any type other than `organizer` opens the `User` screen, so a new kind of profile needs its
  // own case here.
  return (
    <ListContent
      onPress={() => navigation.navigate(type === 'organizer' ? 'Organizer' : 'User', {id})}
      leftSlot={<Avatar src={avatar} />}
      middleSlot={<VerifiedName name={name} verified={verified} />}
      rightControl={
        <Button disabled={isLoading} onPress={confirmAndUnblock}>
          {unblockLabel}
        </Button>
      }
    />
  );
}

export function BlockedProfilesScreen() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  // Matchmaking blocks aren't requested. No limit is given either, so the default page size of the
  // API applies.
  const blocksRequest = useGetPaginatedBlocks(
    () => ({userId: skipIfMissing(userId), type: BlockType.Social}),
    {
      force: true,
    },
  );
  // When a profile is blocked or unblocked, later rows can move to another page. So refetch all
  // loaded pages.
  useRefetchOnChange(useAppSelector(selectBlockChangeCount), blocksRequest);
  // Rows are keyed by the blocked profile, so a profile may occur only once in the list.
  return (
    <AsyncList
      request={blocksRequest}
      data={blocksRequest.data}
      keyExtractor={({blocked}) => blocked.id}
      renderItem={({item}) => <BlockedEntityItem key={item.blocked.id} {...item} />}
      empty={{title: formatMessage(sharedMessages.youHaventBlockedAnyProfile)}}
    />
  );
}
