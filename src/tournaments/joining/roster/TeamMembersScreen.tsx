/*
 * Lists the players of one team with picture, nickname and level, and opens a profile on press.
 * The players come entirely from the route params, so nothing is loaded here.
 */
import {ScrollView} from 'react-native';
import {useOpenProfile} from '#/chat/screens/people/useOpenProfile';
import type {ScreenProps} from '#/navigation/routes/params';
import type {SubscriptionMember} from '#/tournaments/data/subscriptions/types';
import {ROW_INSET, useBottomPadding} from '#/ui/async/screenPadding';
import {Avatar} from '#/ui/avatar/Avatar';
import {Level} from '#/ui/media/Level';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';
import {Nickname} from '../banner/slots';

/**
 * The picture and the level can each arrive in one of two fields. The row prefers the fields
 * declared here, and falls back to the inherited ones if they are missing, empty or 0.
 */
interface Player extends SubscriptionMember {
  avatar?: string;
  gameSkillLevel?: number;
}

/** Contains either the team of a match or the team of a tournament. */
export interface TeamMembersParams {
  /**
   * Wins if it has a roster. Null or a missing roster falls back to the tournament team, but an
   * empty array doesn't.
   */
  team?: {name?: string; roster?: Player[] | null};
  tournamentTeam?: {name?: string; members?: Player[] | null};
}

export function TeamMembers({
  route: {
    params: {team, tournamentTeam},
  },
}: ScreenProps<'TeamMembers'>) {
  const openProfile = useOpenProfile();
  const paddingBottom = useBottomPadding();
  return (
    <ScrollView contentContainerStyle={{paddingHorizontal: ROW_INSET, paddingBottom}}>
      {(team?.roster ?? tournamentTeam?.members)?.map(player => (
        <ListContent
          key={player.id}
          leftSlot={<Avatar src={player.avatar || player.avatarUrl} size={sizing(8)} />}
          middleSlot={<Nickname>{player.nickname}</Nickname>}
          rightSlot={
            <Level
              level={player.gameSkillLevel || player.skillLevel || undefined}
              size={sizing(8)}
            />
          }
          onPress={() => openProfile(player.id)}
        />
      ))}
    </ScrollView>
  );
}
