/*
 * Maps a membership's championship to the props of a tournament card.
 */
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import type {ChampionshipMembership} from '#/tournaments/data/memberships/types';
import {TournamentItem} from './TournamentItem';

export function MembershipItem({membership: {championship}}: {membership: ChampionshipMembership}) {
  const gameLabel = useAppSelector(state =>
    selectGameShortLabel(state, {gameId: championship.game}),
  );

  // Missing parts are dropped before joining, so a label without a game mode has no trailing dash.
  // No prizes are passed, so the card shows none.
  return (
    <TournamentItem
      id={championship.id}
      title={championship.name}
      subtitle={[gameLabel, championship.gameModeName].filter(Boolean).join(' - ')}
      startTime={championship.championshipStart}
      status={championship.status}
      joinedPlayers={championship.currentSubscriptions}
      maxPlayers={championship.slots}
    />
  );
}
