/*
 * Shows the user's tournaments from one paged request and keeps that request fresh. Three hooks
 * revalidate it: on focus, after one of the user's entries changes, and shortly after a listed
 * tournament should have started. The sorted memberships are then rendered as cards.
 */
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {useGetUserChampionshipMemberships} from '#/tournaments/data/memberships/hooks';
import {getSortedJoinedMemberships} from '#/tournaments/data/memberships/selectors';
import {AsyncList} from '#/ui/async/AsyncList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {MembershipItem} from './MembershipItem';
import {useRefetchAfterStart} from './useRefetchAfterStart';
import {useRefetchOnEntryChange} from './useRefetchOnEntryChange';

/** Lists the tournaments in which the user takes part, earliest first. */
export function MyTournaments() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  // Always refetch, because no realtime event reports new memberships.
  const membershipsRequest = useGetUserChampionshipMemberships(
    () => ({userId: skipIfMissing(userId), status: 'inProgress'}),
    {staleTime: 0},
  );
  useRefetchOnFocus(membershipsRequest.revalidate);
  useRefetchOnEntryChange(membershipsRequest);
  // This array is new on each render. That is fine, because the hook reads it when its timer fires
  // and doesn't restart the timer for it. Before the first response it is empty, so the timer
  // finds nothing to refetch.
  useRefetchAfterStart(
    membershipsRequest,
    membershipsRequest.data?.map(({championship}) => ({
      startTime: championship.championshipStart,
      status: championship.status,
    })) ?? [],
  );
  // The list is sorted on the device, so load all pages to find the earliest tournament.
  useLoadAllPages(membershipsRequest);

  // `data` stays undefined until memberships have loaded, instead of becoming an empty list.
  // Sorting covers the pages loaded so far, so rows can move while more pages arrive.
  return (
    <AsyncList
      request={membershipsRequest}
      data={membershipsRequest.data && getSortedJoinedMemberships(membershipsRequest.data)}
      rowInset={SCREEN_PADDING}
      keyExtractor={({id}) => id}
      renderItem={({item}) => (
        <View style={{paddingTop: SCREEN_PADDING}}>
          <MembershipItem membership={item} />
        </View>
      )}
      empty={{title: formatMessage(sharedMessages.noTournaments)}}
    />
  );
}
