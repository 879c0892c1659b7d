import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectIsOnline} from '#/core/device/connectivity';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetHubMembershipsWithLoadMore} from '#/hubs/data/memberships/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOnReturn} from '#/navigation/useOnReturn';
import {EDGE} from '#/ui/loaded/edges';
import {LoadedList} from '#/ui/loaded/LoadedList';
import OfflineScreen from '#/ui/states/OfflinePage';
import {HubMembershipItem} from './HubMembershipItem';

export function HubsScreen() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const isOnline = useAppSelector(selectIsOnline);
  // A hub may have been left on another device.
  const memberships = useGetHubMembershipsWithLoadMore(() => ({userId: need(userId)}), {
    staleTime: 0,
  });
  useOnReturn(memberships.revalidate);
  if (!isOnline) return <OfflineScreen />;
  return (
    <LoadedList
      loading={memberships}
      data={memberships.data?.flatMap(({competition}) => competition ?? [])}
      keyExtractor={hub => hub.guid}
      renderItem={({item}) => <HubMembershipItem hub={item} />}
      empty={{title: formatMessage(sharedMessages.noHubs)}}
      contentContainerStyle={{paddingTop: EDGE}}
    />
  );
}
