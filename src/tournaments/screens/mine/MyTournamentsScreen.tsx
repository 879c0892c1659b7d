import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {need} from '#/core/requests/requestArgsHooks';
import {useAllPages} from '#/core/requests/useAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useOnReturn} from '#/navigation/useOnReturn';
import {useGetUserChampionshipMemberships} from '#/tournaments/data/memberships/hooks';
import {listJoined} from '#/tournaments/data/memberships/selectors';
import {EDGE} from '#/ui/loaded/edges';
import {LoadedList} from '#/ui/loaded/LoadedList';
import {MembershipItem} from './MembershipItem';

/** The tournaments that the user plays in, the next one first. */
export function MyTournaments() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  // No push tells of a new membership, so a list from a minute ago may lack the newest.
  const memberships = useGetUserChampionshipMemberships(
    () => ({userId: need(userId), status: 'inProgress'}),
    {staleTime: 0},
  );
  useOnReturn(memberships.revalidate);
  // They are sorted here, so the first may be on any page.
  useAllPages(memberships);

  return (
    <LoadedList
      loading={memberships}
      data={memberships.data && listJoined(memberships.data)}
      rowInset={EDGE}
      keyExtractor={({id}) => id}
      renderItem={({item}) => (
        <View style={{paddingTop: EDGE}}>
          <MembershipItem membership={item} />
        </View>
      )}
      empty={{title: formatMessage(sharedMessages.noTournaments)}}
    />
  );
}
