/*
 * Shows a team's page: its head, a button that depends on the viewer's role, and the list of
 * members with their roles and actions. The route gives the team's ID, useLiveTeam supplies the
 * state of the request, and the team and its sorted members are read from the store. The rules in
 * teamActions then decide which buttons and menus the viewer gets, so the components here don't
 * compare IDs themselves.
 */
import {useNavigation} from '@react-navigation/native';
import {useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ScreenProps} from '#/navigation/routes/params';
import * as teamHooks from '#/teams/data/hooks';
import {makeSelectSortedMembers, selectTeam} from '#/teams/data/selectors';
import type {TeamMemberEntry, TeamRecord} from '#/teams/data/types';
import {useLiveTeam} from '#/teams/data/useLiveTeam';
import {AsyncList} from '#/ui/async/AsyncList';
import {getFallbackType, treatNotFoundAsGone} from '#/ui/async/loadingState';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {ROW_INSET} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {EntityButton, EntityButtons} from '#/ui/entity/EntityButtons';
import {EntityHead} from '#/ui/entity/EntityHead';
import {EntityPage, useEntityScroll} from '#/ui/entity/EntityPage';
import {GonePage} from '#/ui/entity/GonePage';
import {AVATAR_HEIGHT} from '#/ui/header/scrolling';
import ListContent from '#/ui/surfaces/ListContent';
import {Subtitle} from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {ManageTeamActionSheet} from './ManageTeamActionSheet';
import {TeamActionSheet} from './TeamActionSheet';
import {chooseMemberActions, getManagementRole, getTeamRole} from './teamActions';

function TeamButtons({team, isLoading}: {team?: TeamRecord; isLoading: boolean}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  const inviteAcceptance = teamHooks.useAcceptInvite();
  const managementRole = getManagementRole(team, userId);
  // Without a management role the button area stays empty. That covers visitors, plain members and
  // everybody on a temporary team.
  if (!team || !userId || !managementRole) return <EntityButtons />;
  // A pending user can accept the invitation, and the two roles left, leader and officer, can
  // invite players. `isPlaceholder` follows the loading of the team, while the button's own
  // `isLoading` follows the acceptance.
  return (
    <EntityButtons>
      {managementRole === 'pending' ? (
        <EntityButton
          title={formatMessage(sharedMessages.acceptInvitation)}
          isPlaceholder={isLoading}
          isLoading={inviteAcceptance.isLoading}
          onPress={() => inviteAcceptance.dispatchRequest({id: team.guid, userId})}
        />
      ) : (
        <EntityButton
          title={formatMessage(sharedMessages.invitePlayers)}
          isPlaceholder={isLoading}
          onPress={() => navigation.navigate('InvitePlayers', {teamId: team.guid})}
        />
      )}
    </EntityButtons>
  );
}

function MemberRow({team, member}: {team: TeamRecord; member: TeamMemberEntry}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const viewerId = useAppSelector(selectCurrentUserId);
  // Uses getTeamRole rather than getManagementRole, so that the role is still shown in a temporary
  // team, where `actions` is empty. The role is also the key of its text in sharedMessages, so a
  // new role needs a message of the same name.
  const role = getTeamRole(team, member.guid);
  const actions = chooseMemberActions(team, viewerId, member.guid);
  // The key ties the state of the action sheet to the member. If the row is reused for another
  // member, React mounts a new sheet, so an open one isn't carried over.
  return (
    <ListContent
      onPress={() => navigation.navigate('User', {id: member.guid})}
      leftSlot={<Avatar src={member.avatar} size={sizing(8)} />}
      middleSlot={member.nickname}
      rightSlot={role && <Subtitle>{formatMessage(sharedMessages[role])}</Subtitle>}
      rightControl={
        actions.length > 0 && (
          <ManageTeamActionSheet key={member.guid} team={team} member={member} actions={actions} />
        )
      }
    />
  );
}

export function TeamScreen({route}: ScreenProps<'Team'>) {
  const {id: teamId} = route.params;
  const {scroll, listProps} = useEntityScroll();
  const teamRequest = treatNotFoundAsGone(useLiveTeam(teamId));
  const team = useAppSelector(state => selectTeam(state, {teamId}));
  // Falls back to the raw `team.game` when there is no short label, and stays undefined without a
  // team.
  const gameLabel = useAppSelector(
    state => team?.game && (selectGameShortLabel(state, {gameId: team.game}) ?? team.game),
  );
  // React calls the factory once, on the first render, so the screen keeps one selector of its
  // own. Calling it on each render would create a new selector every time.
  const [selectMembers] = useState(makeSelectSortedMembers);
  const members = useAppSelector(state => selectMembers(state, {teamId}));
  // A team that is still in the store is shown even if the request's fallback is 'gone'. The gone
  // page needs both conditions.
  if (!team && getFallbackType(teamRequest) === 'gone') return <GonePage scroll={scroll} />;
  // The page is also drawn before the team is known, so the parts below accept an undefined team,
  // and a row without one renders nothing.
  return (
    <EntityPage
      scrollAnimatedValue={scroll}
      title={team?.name}
      rightSlot={fadeStyle => team && <TeamActionSheet team={team} fadeStyle={fadeStyle} />}
    >
      <AsyncList
        {...listProps}
        request={teamRequest}
        data={members}
        keyExtractor={({guid}) => guid}
        renderItem={({item}) => (team ? <MemberRow team={team} member={item} /> : null)}
        placeholder={<PlaceholderRows count={5} pictureSize={sizing(8)} />}
        ListHeaderComponentStyle={{marginBottom: ROW_INSET}}
        ListHeaderComponent={
          <>
            <EntityHead
              scroll={scroll}
              cover={team?.cover}
              avatar={<Avatar src={team?.avatar} size={AVATAR_HEIGHT} />}
              name={team?.name}
              caption={gameLabel}
            />
            <TeamButtons team={team} isLoading={teamRequest.isLoading} />
          </>
        }
      />
    </EntityPage>
  );
}
