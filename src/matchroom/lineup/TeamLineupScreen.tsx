import {useNavigation} from '@react-navigation/native';
import {useLayoutEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {RequestStatus} from '#/core/requests/types';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useConfirmSubstitution, useGetMatch} from '#/matchmaking/data/match/hooks';
import {selectFactionKeyLedByCurrentUser} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchFaction, selectMatchState} from '#/matchmaking/data/match/selectors';
import {MatchState} from '#/matchmaking/data/match/types';
import type {ScreenProps} from '#/navigation/routes/params';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {useOwnSubscription} from '#/tournaments/data/subscriptions/hooks';
import {AsyncList} from '#/ui/async/AsyncList';
import {combineRequests} from '#/ui/async/loadingState';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import Checkbox from '#/ui/controls/Checkbox';
import {useGoBackWhen} from '#/ui/header/useGoBack';
import ListContent from '#/ui/surfaces/ListContent';
import Heading from '#/ui/text/Heading';
import {Subtitle} from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {MATCH_IMAGE_SIZE} from '../shared/MatchRow';
import {useMatchSelector} from '../shared/useMatchSelector';

/** The screen on which a captain chooses the team members who play in this match. */
export function TeamLineup({route}: ScreenProps<'TeamLineup'>) {
  const {championshipId, matchId} = route.params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {subscription, subscriptionRequest} = useOwnSubscription(championshipId);
  const championship = useGetChampionship({championshipId});
  // Refetch the match here, because the match room doesn't refetch it while this screen is open.
  useGetMatch({matchId}, {shouldPollFast: true});
  const team = useMatchSelector(selectFactionKeyLedByCurrentUser, matchId);
  const currentRoster = useAppSelector(state =>
    selectMatchFaction(state, {matchId, factionKey: team}),
  )?.roster;
  const {dispatchRequest: confirm, isLoading: isSaving, status} = useConfirmSubstitution();
  const [selectedIds, setSelectedIds] = useState<string[]>();
  const state = useMatchSelector(selectMatchState, matchId) ?? MatchState.Substitution;
  // Close this screen after saving. Also close it after the deadline, because the lineup can't be
  // saved anymore and the captain is needed in the match room.
  useGoBackWhen(status === RequestStatus.Loaded || state !== MatchState.Substitution);

  const teamSize = championship.data?.matchConfiguration?.overview?.team_size ?? undefined;
  const leader = subscription?.leader;
  const registeredIds = [...(subscription?.roster ?? []), ...(subscription?.substitutes ?? [])];
  // Only list current team members. Former members might still be registered or in the match.
  const eligibleMembers =
    subscription?.team?.members?.filter(({id}) => registeredIds.includes(id)) ?? [];
  const filterEligibleIds = (ids: string[] = []) =>
    ids.filter(id => eligibleMembers.some(member => member.id === id));
  const currentIds = filterEligibleIds(currentRoster?.map(({id}) => id));
  // If the match has no players yet, preselect the players that the team has registered.
  const initialIds = currentIds.length ? currentIds : (subscription?.roster ?? []);
  const roster = filterEligibleIds(selectedIds ?? initialIds);
  const isFull = teamSize !== undefined && roster.length >= teamSize;

  useLayoutEffect(() => {
    navigation.setOptions({
      headerStyle: {height: sizing(18)},
      headerTitle: () => (
        <View style={{flexShrink: 1, alignItems: 'center'}}>
          <Heading isScreenTitle size={6} numberOfLines={1}>
            {formatMessage(sharedMessages.lineup)}
          </Heading>
          {teamSize !== undefined && <Subtitle>{`${roster.length}/${teamSize}`}</Subtitle>}
        </View>
      ),
      headerRight: () => (
        <Button
          // A disabled button in the primary color would be hard to distinguish from the header.
          color={isFull ? 'primary' : 'alternative'}
          disabled={!isFull || !team}
          isLoading={isSaving}
          onPress={() => confirm({matchId, team, roster, leader})}
        >
          {formatMessage(sharedMessages.save)}
        </Button>
      ),
    });
  }, [
    navigation,
    formatMessage,
    confirm,
    matchId,
    team,
    roster,
    leader,
    teamSize,
    isFull,
    isSaving,
  ]);

  return (
    <AsyncList
      request={combineRequests(subscriptionRequest, championship)}
      data={championship.data && eligibleMembers}
      keyExtractor={({id}) => id}
      renderItem={({item: {id, nickname, avatarUrl}}) => {
        const isSelected = roster.includes(id);
        const toggleSelection = () =>
          setSelectedIds(
            isSelected ? roster.filter(selectedId => selectedId !== id) : [...roster, id],
          );
        const controlProps = {
          disabled: id === leader || (isFull && !isSelected),
          onPress: toggleSelection,
        };
        return (
          <ListContent
            {...controlProps}
            leftSlot={<Avatar src={avatarUrl} size={MATCH_IMAGE_SIZE} />}
            middleSlot={nickname}
            rightControl={
              <Checkbox {...controlProps} selected={isSelected} accessibilityLabel={nickname} />
            }
          />
        );
      }}
    />
  );
}
