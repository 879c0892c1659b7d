/*
 * Shows the friends who can be invited to a team, filtered by the typed name. Two sources load
 * separately, the team with its live events and the friends' summaries, and the selectors combine
 * them from the store. The list gets one merged request, so that loading, errors and "Retry" cover
 * both sources. A friend with a pending invite gets a disabled button instead of an invite button.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {useHasJustChanged} from '#/core/hooks/useHasJustChanged';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {SearchHeader} from '#/navigation/header/SearchHeader';
import type {ScreenProps} from '#/navigation/routes/params';
import {makeSelectTeamInviteUserSummaries, selectPendingMemberIds} from '#/teams/data/selectors';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {AsyncSectionList} from '#/ui/async/AsyncSectionList';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {VerifiedName} from '#/ui/display/VerifiedName';
import KeyboardAwareView from '#/ui/keyboard/KeyboardAwareView';
import ListContent from '#/ui/surfaces/ListContent';
import {InviteButton} from './InviteButton';
import {useFriendSummaries} from './useFriendSummaries';

/** Lets a team's leader or officer invite friends to the team. */
export function InvitePlayersScreen({route}: ScreenProps<'InvitePlayers'>) {
  const {teamId} = route.params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const [query, setQuery] = useState('');
  const teamRequest = useLiveTeam(teamId);
  const friends = useFriendSummaries();
  // React calls the factory once, on the first render, so the screen keeps the same selector while
  // it is mounted.
  const [selectCandidates] = useState(makeSelectTeamInviteUserSummaries);
  // The check for a moved list compares the joined IDs of these unfiltered candidates. A change
  // from "al,bo,cy" to "bo,cy" counts as a move, but typing a search or receiving a new avatar
  // doesn't.
  const candidates = useAppSelector(state => selectCandidates(state, {teamId}));
  const pendingIds = useAppSelector(state => selectPendingMemberIds(state, {teamId}));
  // When an invited friend joins the team, the friends below move up.
  const hasListJustMoved = useHasJustChanged(
    friends.isIncomplete ? undefined : candidates?.map(({id}) => id).join(),
    {isFrequent: true},
  );
  // `hasFailed` is a boolean, so this can be `true` or `false` instead of an error object. The
  // team's own error takes precedence.
  const error = teamRequest.error ?? friends.hasFailed;
  // Ignores case and matches any part of the name, so "bo" finds "Bo" and "Jacobo". A friend
  // without a nickname matches just an empty query. The result stays undefined until there are
  // candidates, so that the list gets no sections instead of an empty one.
  const matchingFriends = candidates?.filter(({nickname}) =>
    (nickname ?? '').toUpperCase().includes(query.toUpperCase()),
  );
  return (
    <KeyboardAwareView>
      <SearchHeader onChangeText={setQuery} />
      <AsyncSectionList
        request={{
          ...teamRequest,
          error,
          // Wait until all friends are loaded. Otherwise, the list would say "No results found".
          isLoading: teamRequest.isLoading || (friends.isIncomplete && !error),
          // The summaries aren't part of the team's request, so they need their own retry. It also
          // clears the stored failure, which lets the list return from the error to the loading
          // state.
          revalidate(options) {
            teamRequest.revalidate(options);
            friends.retry();
          },
        }}
        sections={
          matchingFriends && [
            {
              key: 'friends',
              title: formatMessage(sharedMessages.numFriends, {count: matchingFriends.length}),
              data: matchingFriends,
            },
          ]
        }
        empty={{title: formatMessage(sharedMessages.noResultsFound)}}
        keyboardDismissMode="on-drag"
        keyExtractor={({id}) => id}
        renderItem={({item: {id, avatar, nickname}}) => (
          <ListContent
            onPress={() => navigation.navigate('User', {id})}
            leftSlot={<Avatar src={avatar} />}
            middleSlot={<VerifiedName name={nickname} />}
            rightControl={
              pendingIds?.includes(id) ? (
                <Button disabled color="alternative">
                  {formatMessage(sharedMessages.requestSent)}
                </Button>
              ) : (
                <InviteButton
                  key={id}
                  teamId={teamId}
                  userId={id}
                  shouldIgnorePresses={hasListJustMoved}
                />
              )
            }
          />
        )}
      />
    </KeyboardAwareView>
  );
}
