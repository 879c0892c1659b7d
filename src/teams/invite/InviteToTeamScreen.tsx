/*
 * Shows which of the signed-in user's teams another player can be invited to, with an invite
 * button for each. The teams are requested page by page into the store, and a selector picks the
 * eligible ones by the IDs of both users. The invited player's own record is requested too, and
 * its loading state is combined with that of the teams. Returning to the screen refetches the
 * teams, so that rows reflect what happened elsewhere.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useLoadAllPages} from '#/core/requests/useLoadAllPages';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useHeaderButtons} from '#/navigation/header/useHeaderButtons';
import type {ScreenProps} from '#/navigation/routes/params';
import {useRefetchOnFocus} from '#/navigation/useRefetchOnFocus';
import {CreateTeamButton} from '#/teams/create/CreateTeamButton';
import {useGetUserTeams} from '#/teams/data/hooks';
import {makeSelectTeamsYouCanInviteUserTo} from '#/teams/data/selectors';
import type {TeamRecord} from '#/teams/data/types';
import {AsyncList} from '#/ui/async/AsyncList';
import {combineRequests} from '#/ui/async/loadingState';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock, {Subtitle} from '#/ui/text/TextBlock';
import styled, {themeProps} from '#/ui/theme/styled';
import {primary, space} from '#/ui/theme/tokens';
import {useGetUser} from '#/users/data/user/hooks';
import {InviteButton} from './InviteButton';

const InviteSentLabel = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.xs};
`;

/**
 * Shows a label instead of the button once the player is among the team's pending members, so the
 * same invite isn't offered twice.
 */
function TeamRow({team, userId}: {team: TeamRecord; userId: string}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // Can be missing, in which case the subtitle is just the player count, without the separator.
  const gameLabel = useAppSelector(state => selectGameShortLabel(state, {gameId: team.game}));
  // A team without a list of members counts as 0 players, so the subtitle always has a number to
  // show.
  const numberPlayers = team.members_ids?.length ?? 0;
  const playerCount = formatMessage(sharedMessages.numPlayers, {numberPlayers});
  return (
    <ListContent
      onPress={() => navigation.navigate('Team', {id: team.guid})}
      leftSlot={<Avatar src={team.avatar} />}
      middleSlot={
        <TextBlock
          style={{maxWidth: '100%'}}
          title={team.name}
          subtitle={gameLabel ? `${gameLabel} • ${playerCount}` : playerCount}
        />
      }
      rightControl={
        team.pending_members_ids?.includes(userId) ? (
          <InviteSentLabel>
            <Subtitle>{formatMessage(sharedMessages.inviteSent)}</Subtitle>
            <Icon source={appIcons.icon_check_circle} color={primary.enabled(themeProps)} />
          </InviteSentLabel>
        ) : (
          <InviteButton key={team.guid} teamId={team.guid} userId={userId} />
        )
      }
    />
  );
}

/** Lets the user choose one of their own teams, and invite another player to it. */
export function InviteToTeamScreen({route}: ScreenProps<'InviteToTeam'>) {
  // This is the player who gets the invite. `currentUserId` below is the user who sends it and
  // whose teams are listed, so don't swap them.
  const {userId} = route.params;
  const {formatMessage} = useIntl();
  const currentUserId = useAppSelector(selectCurrentUserId);
  // Supplies the nickname for the title above the list, which uses an empty name until the player
  // is loaded.
  const userRequest = useGetUser({userId});
  const userTeamsRequest = useGetUserTeams(() => ({userId: skipIfMissing(currentUserId)}), {
    force: true,
  });
  // Eligible teams are picked on the device from the teams that are loaded. With just the first
  // page, an eligible team on a later page would be missing from the list.
  useLoadAllPages(userTeamsRequest);
  // Refetch when the user returns to this screen. They might have created a team, and invited
  // players might have joined.
  useRefetchOnFocus(userTeamsRequest.revalidate);
  // Passes the factory itself, which React calls once. Creating the selector on each render would
  // lose anything it remembers between calls.
  const [selectEligibleTeams] = useState(makeSelectTeamsYouCanInviteUserTo);
  const teams = useAppSelector(state => selectEligibleTeams(state, {userId, currentUserId}));
  // Available even if no team is eligible, so that the user can create one for this player. The
  // refetch on focus then adds it to the data when they come back.
  useHeaderButtons({right: <CreateTeamButton />});
  return (
    <AsyncList
      request={combineRequests(userRequest, userTeamsRequest)}
      data={teams}
      keyExtractor={({guid}) => guid}
      renderItem={({item}) => <TeamRow team={item} userId={userId} />}
      ListHeaderComponent={
        <TextBlock
          size="large"
          style={{padding: SCREEN_PADDING}}
          title={formatMessage(sharedMessages.selectTheTeamToInvitePlayerX, {
            username: userRequest.data?.nickname ?? '',
          })}
          subtitle={formatMessage(sharedMessages.youCanOnlyInvitePlayersWithSameGames)}
        />
      }
    />
  );
}
