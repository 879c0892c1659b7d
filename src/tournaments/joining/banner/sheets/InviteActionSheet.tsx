/*
 * Renders an invite button and the two sheets behind it. The first sheet shares an invitation link
 * and, while the roster has at most one player, also offers the player's existing teams; the
 * second lists those teams and passes the chosen one to the banner context. Both sheets are opened
 * by name through that context, and both use the same filtered list of teams, so the count in the
 * first matches the rows in the second.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import {usePreJoinErrors} from '#/tournaments/data/joining/hooks';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {Avatar} from '#/ui/avatar/Avatar';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {appIcons} from '#/ui/media/appIcons';
import Divider from '#/ui/surfaces/Divider';
import Panel from '#/ui/surfaces/Panel';
import {RowArrow} from '#/ui/surfaces/RowArrow';
import Heading from '#/ui/text/Heading';
import TextBlock from '#/ui/text/TextBlock';
import {sizing} from '#/ui/theme/tokens';
import {useVerifyEmail} from '#/verification/useVerifyEmail';
import {GUIDED_GAME} from '../../join/rules';
import {Column, MutedText, PanelButton, Row} from '../../layout';
import {getTeamSize, useOwnTeams} from '../../roster/useOwnTeams';
import {useTournamentEntry} from '../../useTournamentEntry';
import {BannerSheet, useBannerSheet} from '../BannerSheet';
import {useTeamBanner} from '../context';
import {MemberRow} from '../slots';
import {useShareInvitation} from './useShareInvitation';

/** Offers two ways to fill the team: sharing an invitation link, or selecting an existing team. */
export function InviteActionSheet() {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {
    championshipId,
    currentRoster = [],
    rosterSize,
    setCurrentBottomSheet,
    closeBottomSheet,
    selectPremadeTeam,
  } = useTeamBanner();
  const {userId, championship} = useTournamentEntry(championshipId);
  const game = championship?.game;
  // Any error disables the button that opens the first sheet, so a player who can't join isn't
  // offered a way to invite others.
  const {errors} = usePreJoinErrors(championshipId);
  const inviteSheet = useBannerSheet('inviteSheet');
  const teamsSheet = useBannerSheet('selectTeam');
  const {verifyEmail, isEmailVerified} = useVerifyEmail();
  // The hook gets `closeBottomSheet` because `shareInviteLink` doesn't close the sheet itself when
  // it shares the link.
  const invitation = useShareInvitation(championshipId, closeBottomSheet);

  // In this one game, only teams with enough members for a full roster are offered. In other
  // games, smaller teams are listed too. While the championship is unknown, `game` is undefined
  // and the stricter rule is off.
  const mustTeamsBeComplete = game === GUIDED_GAME;
  // The last argument stays true while either sheet is visible, since both need the teams. If it
  // depended on the first sheet alone, it would turn false just when the player moves on to the
  // list.
  const userTeams = useOwnTeams(userId, game, inviteSheet.isVisible || teamsSheet.isVisible);
  // Keeps permanent teams of this tournament's game. With a `rosterSize` of 5, a team of 4 is
  // dropped if teams must be complete, but kept otherwise.
  const teams = userTeams.teams.filter(
    team =>
      team.game === game &&
      team.status === 'PERMANENT' &&
      (!mustTeamsBeComplete || getTeamSize(team) >= rosterSize),
  );
  // A premade team is only offered while nobody else has joined: a roster of 1 passes, a roster of
  // 2 doesn't. An unknown roster counts as empty. Where teams must be complete, the whole section
  // is hidden as long as `teams` is empty, even during loading, so the panel that suggests
  // creating a team appears only in the other games.
  const canInviteTeam = currentRoster.length <= 1 && (!mustTeamsBeComplete || teams.length > 0);

  // A player with an unverified email is sent to the verification instead, after the sheet has
  // closed to make room for it. The link isn't shared afterwards, so the player has to open the
  // sheet and press the button again.
  function shareInviteLink() {
    if (isEmailVerified) return invitation.share();
    closeBottomSheet();
    return verifyEmail();
  }

  // The sheet is closed before navigating, because its name lives in the banner context and would
  // otherwise still be set when the player comes back from the other screen. The tournament's game
  // is passed on as the preselected one.
  function createTeam() {
    closeBottomSheet();
    navigation.navigate('CreateTeam', {selectedGame: game});
  }

  const inviteText = formatMessage(sharedMessages.invite);
  const selectTeamText = formatMessage(sharedMessages.selectTeam);
  return (
    <>
      <PanelButton
        leftIcon={appIcons.icon_add_friend_outline}
        disabled={errors.length > 0}
        onPress={() => setCurrentBottomSheet('inviteSheet')}
      >
        {inviteText}
      </PanelButton>
      <BannerSheet {...inviteSheet} title={inviteText}>
        <Column style={{gap: sizing(4)}}>
          <MutedText size="large">
            {formatMessage(sharedMessages.inviteFriendsOrSelectTeam)}
          </MutedText>
          <Heading size={6}>{formatMessage(sharedMessages.inviteByLink)}</Heading>
          <WideButton
            variant="outline"
            leftIcon={appIcons.icon_link}
            isLoading={invitation.isLoading}
            onPress={shareInviteLink}
          >
            {formatMessage(sharedMessages.copyLink)}
          </WideButton>
          {canInviteTeam && (
            <>
              <Row>
                <Divider style={{flex: 1}} />
                <MutedText>{formatMessage(sharedMessages.or).toLowerCase()}</MutedText>
                <Divider style={{flex: 1}} />
              </Row>
              <Heading size={6}>{formatMessage(sharedMessages.inviteTeam)}</Heading>
              <AsyncContent
                request={userTeams.teamsRequest}
                data={teams}
                placeholder={<PlaceholderRows count={1} pictureSize={0} />}
                empty={
                  <Panel
                    compact
                    hideIcon
                    title={<Heading size={6}>{formatMessage(sharedMessages.noTeams)}</Heading>}
                    subtitle={formatMessage(sharedMessages.noTeamsYetMessage)}
                    buttonComponent={
                      <Button variant="filled" color="alternative" onPress={createTeam}>
                        {formatMessage(sharedMessages.createTeam)}
                      </Button>
                    }
                  />
                }
              >
                {() => (
                  <MemberRow
                    middleSlot={
                      <TextBlock
                        title={selectTeamText}
                        subtitle={formatMessage(sharedMessages.xTeams, {value: teams.length})}
                      />
                    }
                    rightSlot={<RowArrow />}
                    onPress={() => setCurrentBottomSheet('selectTeam')}
                  />
                )}
              </AsyncContent>
            </>
          )}
        </Column>
      </BannerSheet>
      <BannerSheet {...teamsSheet} title={selectTeamText}>
        <Column>
          {teams.map(team => (
            <MemberRow
              key={team.guid}
              leftSlot={<Avatar src={team.avatar} size={sizing(8)} />}
              middleSlot={
                <TextBlock
                  style={{maxWidth: '100%'}}
                  title={team.name}
                  subtitle={formatMessage(sharedMessages.numPlayers, {
                    numberPlayers: getTeamSize(team),
                  })}
                />
              }
              rightSlot={<RowArrow />}
              onPress={() => selectPremadeTeam(team.guid)}
            />
          ))}
        </Column>
      </BannerSheet>
    </>
  );
}
