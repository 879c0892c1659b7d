import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {requireArg} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {useGetUserChampionshipMemberships} from '#/tournaments/data/memberships/hooks';
import {getSortedJoinedMemberships} from '#/tournaments/data/memberships/selectors';
import {AsyncList} from '#/ui/async/AsyncList';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {MembershipItem} from './MembershipItem';

/** The tournaments that the user plays in, the next one first. */
export function MyTournaments() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  // No push tells of a new membership, so a list from a minute ago may lack the newest.
  const membershipsRequest = useGetUserChampionshipMemberships(
    () => ({userId: requireArg(userId), status: 'inProgress'}),
    {staleTime: 0},
  );
  useRefetchOnFocus(membershipsRequest.revalidate);
  // They are sorted here, so the first may be on any page.
  useLoadAllPages(membershipsRequest);

  return (
    <AsyncList
      loading={membershipsRequest}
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
