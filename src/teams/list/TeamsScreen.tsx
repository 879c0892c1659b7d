/*
 * Lists the signed-in player's teams, and opens a team when its row is pressed. The request fills
 * the store, and the rows come from a selector that reads the teams by user ID. The header offers
 * a button to create a team once the list has had at least one team.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {CreateTeamButton} from '#/teams/create/CreateTeamButton';
import {useGetUserTeams} from '#/teams/data/hooks';
import {makeSelectUserTeams} from '#/teams/data/selectors';
import type {TeamRecord} from '#/teams/data/types';
import {AsyncList} from '#/ui/async/AsyncList';
import {Avatar} from '#/ui/avatar/Avatar';
import ListContent from '#/ui/surfaces/ListContent';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';

/**
 * Takes the whole record from the list, so a row makes no request of its own. The game's name is
 * looked up in the store by the team's `game`.
 */
function TeamRow({team}: {team: TeamRecord}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const gameLabel = useAppSelector(state => selectGameShortLabel(state, {gameId: team.game}));
  // Both a missing list and an empty one hide the subtitle, so a row doesn't say "0 players".
  const numberPlayers = team.members_ids?.length;
  return (
    <ListContent
      onPress={() => navigation.navigate('Team', {id: team.guid})}
      leftSlot={<Avatar src={team.avatar} size={sizing(12)} />}
      middleSlot={
        <TextBlock
          style={{maxWidth: '100%'}}
          overline={gameLabel}
          title={team.name}
          subtitle={
            numberPlayers ? formatMessage(sharedMessages.numPlayers, {numberPlayers}) : undefined
          }
        />
      }
      rightSlot={<RowArrow />}
    />
  );
}

/** Lists the teams of the signed-in player. */
export function TeamsScreen() {
  const {formatMessage} = useIntl();
  const userId = useAppSelector(selectCurrentUserId);
  const userTeamsRequest = useGetUserTeams(() => ({userId: skipIfMissing(userId)}), {force: true});
  // The player might have created, joined or left a team on another screen.
  useRefetchOnFocus(userTeamsRequest.revalidate);
  // Keeps one selector for as long as the screen is mounted, because React calls the factory on
  // the first render and then reuses its result.
  const [selectUserTeams] = useState(makeSelectUserTeams);
  const teams = useAppSelector(state => selectUserTeams(state, {userId}));
  // Isn't reset while the screen is mounted, so the header button stays even if the player leaves
  // their last team.
  const [hasShownTeams, setHasShownTeams] = useState(false);
  // Sets state during rendering, so React renders again before it shows the result, without the
  // extra pass of an effect. The `!hasShownTeams` check is required, because setting state on each
  // render would cause an endless loop.
  if (teams?.length && !hasShownTeams) setHasShownTeams(true);
  useHeaderButtons({right: hasShownTeams && <CreateTeamButton />});
  return (
    <AsyncList
      request={userTeamsRequest}
      data={teams}
      keyExtractor={({guid}) => guid}
      renderItem={({item}) => <TeamRow team={item} />}
      empty={{
        title: formatMessage(sharedMessages.noTeamsYet),
        description: formatMessage(sharedMessages.noTeamsYetMessage),
      }}
    />
  );
}
