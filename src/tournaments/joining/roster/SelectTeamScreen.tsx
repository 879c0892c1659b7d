/*
 * Lists the user's teams as candidates for joining a tournament, and opens the line-up screen in
 * its joining mode for the chosen one. Two requests feed the list: the championship provides the
 * required team size, and the user's teams provide the rows. Both are needed, because a rank
 * computed from the size and the game decides the order of the teams and whether they can be
 * pressed. If there is no team, the list offers to create one instead.
 */
import {StackActions, useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import {dispatchToOwnNavigator} from '#/navigation/navigationService';
import type {ScreenProps} from '#/navigation/routes/params';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {type TeamRecord, TeamStatus} from '#/teams/data/types';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {selectChampionshipTeamSize} from '#/tournaments/data/championship/selectors';
import {AsyncList} from '#/ui/async/AsyncList';
import {combineRequests} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {getTeamSize, useOwnTeams} from './useOwnTeams';

/** Lets players choose the team with which they join. Teams that can't play are listed last. */
export function SelectTeam({
  route: {
    params: {game, championshipId},
  },
}: ScreenProps<'SelectTeam'>) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const championshipRequest = useGetChampionship({championshipId});
  const teamSize = useAppSelector(state => selectChampionshipTeamSize(state, {championshipId}));
  const {teams: userTeams, teamsRequest} = useOwnTeams(useAppSelector(selectCurrentUserId), game);
  // Exclude temporary teams, because each of them was created for a single tournament.
  const teams = userTeams.filter(({status}) => status !== TeamStatus.Temporary);
  // Refetch on return, because a new member might have made a team large enough.
  useRefetchOnFocus(teamsRequest.revalidate);
  /** Returns 0 for teams that can play, so that they are listed first. */
  function getRank(team: TeamRecord) {
    // The game is checked first, so a team for another game ranks last whatever its size. For a
    // team size of 5, a team of three for the right game gets 1, and a team of seven for another
    // game gets 2.
    if (team.game !== game) return 2;
    // An unknown size counts as 0, which no team falls short of. The list isn't shown in that
    // state, because its data is still undefined.
    return getTeamSize(team) < (teamSize ?? 0) ? 1 : 0;
  }

  // Pushes the creation on top of this list, so that going back returns to the existing teams.
  const createTeam = () =>
    navigation.dispatch(StackActions.push('CreateTeam', {selectedGame: game}));
  // The header button is left out while there are no teams, since the empty state has its own
  // button.
  useHeaderButtons({
    right: teams.length > 0 && (
      <Button onPress={createTeam}>{formatMessage(sharedMessages.create)}</Button>
    ),
  });

  // The array is copied because sort works in place. Sorting is stable, so teams with the same
  // rank keep their previous order.
  return (
    <AsyncList
      request={combineRequests(championshipRequest, teamsRequest)}
      data={teamSize ? [...teams].sort((a, b) => getRank(a) - getRank(b)) : undefined}
      keyExtractor={({guid}) => guid}
      placeholder={<PlaceholderRows count={15} pictureSize={sizing(10)} />}
      empty={{
        title: formatMessage(sharedMessages.noTeamsJoined),
        description: formatMessage(sharedMessages.notPartOfATeam),
        primaryButton: {
          title: formatMessage(sharedMessages.createTeam),
          // Replaces this screen instead of covering it, so that going back from the creation
          // doesn't lead to an empty list.
          onPress: () =>
            dispatchToOwnNavigator(
              navigation,
              StackActions.replace('CreateTeam', {selectedGame: game}),
            ),
        },
      }}
      renderItem={({item: team}) => (
        <TeamRow
          team={team}
          disabled={getRank(team) > 0}
          onPress={() =>
            navigation.navigate('TeamManage', {
              championshipId,
              teamId: team.guid,
              isJoinTournament: true,
              label: team.name,
            })
          }
        />
      )}
    />
  );
}

/**
 * Draws one team. The parent decides about the disabled state, which both fades the row and is
 * passed on to block it.
 */
function TeamRow({
  team,
  disabled,
  onPress,
}: {
  team: TeamRecord;
  disabled: boolean;
  onPress: () => void;
}) {
  const {formatMessage} = useIntl();
  // Looks up the team's own game and not the selected one, because teams for other games are
  // listed too. Without a label, the subtitle is just the number of players.
  const gameLabel = useAppSelector(state => selectGameShortLabel(state, {gameId: team.game}));
  // Uses the same count as the ranking, so the number shown agrees with the disabled state.
  const memberCount = formatMessage(sharedMessages.numPlayers, {numberPlayers: getTeamSize(team)});
  return (
    <ListContent
      disabled={disabled}
      style={disabled && {opacity: 0.35}}
      onPress={onPress}
      leftSlot={<Avatar src={team.avatar} />}
      middleSlot={
        <TextBlock
          style={{maxWidth: '100%'}}
          title={team.name}
          subtitle={gameLabel ? `${gameLabel} · ${memberCount}` : memberCount}
        />
      }
      rightSlot={<RowArrow />}
    />
  );
}
