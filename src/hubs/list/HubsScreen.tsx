/*
 * Lists the hubs that the current user is a member of, one row per hub. The user id from the store
 * drives the membership request, which runs again when the screen gets focus. Without a
 * connection, the offline page replaces the list.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsOnline} from '#/core/device/connectivity';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHubMembershipsWithLoadMore} from '#/hubs/data/memberships/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {AsyncList} from '#/ui/async/AsyncList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import OfflineScreen from '#/ui/states/OfflinePage';
import {HubMembershipItem} from './HubMembershipItem';

export function HubsScreen() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const isOnline = useAppSelector(selectIsOnline);
  // Always refetch, because the player might have joined or left a hub on another device.
  const memberships = useGetHubMembershipsWithLoadMore(() => ({userId: skipIfMissing(userId)}), {
    staleTime: 0,
  });
  useRefetchOnFocus(memberships.revalidate);
  // Keep this return below the hooks, because React needs the same hooks in the same order on each
  // render.
  if (!isOnline) return <OfflineScreen />;
  // A membership without a `competition` adds nothing to the list, so rows and keys can rely on a
  // hub.
  return (
    <AsyncList
      request={memberships}
      data={memberships.data?.flatMap(({competition}) => competition ?? [])}
      keyExtractor={hub => hub.guid}
      renderItem={({item}) => <HubMembershipItem hub={item} />}
      empty={{title: formatMessage(sharedMessages.noHubs)}}
      contentContainerStyle={{paddingTop: SCREEN_PADDING}}
    />
  );
}
