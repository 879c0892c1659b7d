/*
 * Renders a faction's roster as rows that open the player's profile. The route's `matchId` and
 * `teamId` select the faction from the store, and nothing is requested here. The match's skill
 * feedback decides once, for the whole list, whether rows show a league or a skill level. League
 * rows look up their own division and icon.
 */
import {useNavigation} from '@react-navigation/native';
import {ScrollView} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {
  makeSelectMatchPlacementConfig,
  makeSelectMatchRosterMemberDivisionType,
} from '#/matchmaking/data/match/matchroomSelectors';
import {selectMatchFactionById, selectMatchSkillFeedback} from '#/matchmaking/data/match/selectors';
import type {Member} from '#/matchmaking/data/match/types';
import type {ScreenProps} from '#/navigation/routes/params';
import {ROW_INSET, useBottomPadding} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {League} from '#/ui/media/League';
import {Level} from '#/ui/media/Level';
import ListContent from '#/ui/surfaces/ListContent';
import {useMatchSelector, type WithMatchId} from '../shared/useMatchSelector';

const selectDivision = makeSelectMatchRosterMemberDivisionType();
const selectPlacement = makeSelectMatchPlacementConfig();

/**
 * A separate component because it calls hooks for one member. Hooks can't be called in the `map`
 * callback below, where their number would change with the length of the roster.
 */
function RosterMemberLeague({
  member,
  matchId,
  teamId,
}: WithMatchId & {member: Member; teamId?: string}) {
  const {id: userId, placementTier} = member;
  const division = useAppSelector(state =>
    selectDivision(state, {matchId, factionId: teamId, userId}),
  );
  const placement = useAppSelector(state => selectPlacement(state, {matchId, placementTier}));
  // The member's `placementTier` decides, not the division: without a tier, the plain `League` is
  // shown even if a division was found.
  return placementTier ? <League league={division} uri={placement?.assets?.icon} /> : <League />;
}

/** Lists the players of one faction. */
export function MatchroomTeam({route}: ScreenProps<'MatchroomTeam'>) {
  const {matchId, teamId} = route.params;
  const navigation = useNavigation();
  const faction = useAppSelector(state =>
    selectMatchFactionById(state, {matchId, factionId: teamId}),
  );
  const hasLeagues = useMatchSelector(selectMatchSkillFeedback, matchId) === 'LEAGUE_RANK';
  const paddingBottom = useBottomPadding();
  // A missing faction or roster leaves the scroll view empty. In the rows, a `gameSkillLevel` of 0
  // is passed to `Level` as undefined, just like a missing level.
  return (
    <ScrollView contentContainerStyle={{paddingHorizontal: ROW_INSET, paddingBottom}}>
      {faction?.roster?.map(member => (
        <ListContent
          key={member.id}
          leftSlot={<Avatar src={member.avatar} />}
          middleSlot={member.nickname}
          rightSlot={
            hasLeagues ? (
              <RosterMemberLeague member={member} matchId={matchId} teamId={teamId} />
            ) : (
              <Level level={member.gameSkillLevel || undefined} />
            )
          }
          onPress={() => navigation.navigate('User', {id: member.id})}
        />
      ))}
    </ScrollView>
  );
}
