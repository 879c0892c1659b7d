/*
 * Draws a faction as a list row with its avatar, name and optional content at the end, and
 * provides the navigation to its players. The row doesn't navigate by itself: callers pass a
 * handler, which can come from the hook.
 */
import {useNavigation} from '@react-navigation/native';
import type {ReactNode} from 'react';
import type {Faction} from '#/matchmaking/data/match/types';
import {Avatar} from '#/ui/avatar/Avatar';
import ListContent from '#/ui/surfaces/ListContent';
import {sizing} from '#/ui/theme/tokens';

/**
 * The faction headings of the scoreboard use this size too.
 */
export const FACTION_AVATAR_SIZE = sizing(8);

/** Returns a function that opens the list of a faction's players. */
export function useOpenFaction(matchId: string) {
  const navigation = useNavigation();
  return ({id, name}: Faction) =>
    navigation.navigate('MatchroomTeam', {teamId: id, matchId, label: name});
}

interface Props {
  faction: Faction;
  endSlot?: ReactNode;
  onPress?: () => void;
}

export const FactionRow = ({faction, endSlot, onPress}: Props) => (
  <ListContent
    leftSlot={<Avatar src={faction.avatar} size={FACTION_AVATAR_SIZE} />}
    middleSlot={faction.name}
    rightSlot={endSlot}
    onPress={onPress}
  />
);
