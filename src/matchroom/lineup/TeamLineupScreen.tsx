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
import {combineLoading} from '#/ui/async/loadingState';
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

/** A captain chooses who of the team's players and substitutes plays this match. */
export function TeamLineup({route}: ScreenProps<'TeamLineup'>) {
  const {championshipId, matchId} = route.params;
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {subscription, subscriptionRequest} = useOwnSubscription(championshipId);
  const championship = useGetChampionship({championshipId});
  // The room is covered, and catches up only once it is in front again.
  useGetMatch({matchId}, {shouldPollFast: true});
  const team = useMatchSelector(selectFactionKeyLedByCurrentUser, matchId);
  const currentRoster = useAppSelector(state =>
    selectMatchFaction(state, {matchId, factionKey: team}),
  )?.roster;
  const {dispatchRequest: confirm, isLoading: isSaving, status} = useConfirmSubstitution();
  const [selectedIds, setSelectedIds] = useState<string[]>();
  const state = useMatchSelector(selectMatchState, matchId) ?? MatchState.Substitution;
  // Once the time is up no lineup is taken, and the captain is needed in the room.
  useGoBackWhen(status === RequestStatus.Loaded || state !== MatchState.Substitution);

  const teamSize = championship.data?.matchConfiguration?.overview?.team_size ?? undefined;
  const leader = subscription?.leader;
  const registeredIds = [...(subscription?.roster ?? []), ...(subscription?.substitutes ?? [])];
  // Whoever has left the team may still be entered, and even play.
  const eligibleMembers =
    subscription?.team?.members?.filter(({id}) => registeredIds.includes(id)) ?? [];
  const filterEligibleIds = (ids: string[] = []) =>
    ids.filter(id => eligibleMembers.some(member => member.id === id));
  const currentIds = filterEligibleIds(currentRoster?.map(({id}) => id));
  // The match may have no players yet. Then those play whom the team has entered.
  const roster = filterEligibleIds(
    selectedIds ?? (currentIds.length ? currentIds : (subscription?.roster ?? [])),
  );
  const isFull = teamSize !== undefined && roster.length >= teamSize;

  useLayoutEffect(() => {
    navigation.setOptions({
      headerStyle: {height: sizing(18)},
      headerTitle: () => (
        <View style={{flexShrink: 1, alignItems: 'center'}}>
          <Heading size={6} numberOfLines={1}>
            {formatMessage(sharedMessages.lineup)}
          </Heading>
          {teamSize !== undefined && <Subtitle>{`${roster.length}/${teamSize}`}</Subtitle>}
        </View>
      ),
      headerRight: () => (
        <Button
          // The primary colour, dimmed, can't be told from the header.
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
      loading={combineLoading(subscriptionRequest, championship)}
      data={championship.data && eligibleMembers}
      keyExtractor={({id}) => id}
      renderItem={({item: {id, nickname, avatarUrl}}) => {
        const isSelected = roster.includes(id);
        const controlProps = {
          disabled: id === leader || (isFull && !isSelected),
          onPress: () =>
            setSelectedIds(
              isSelected ? roster.filter(selectedId => selectedId !== id) : [...roster, id],
            ),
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
