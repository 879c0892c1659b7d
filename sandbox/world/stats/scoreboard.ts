import {SeededRandom} from '../../drawing/SeededRandom';
import type {Matches} from '../matches';
import {getPlayerId} from '../story';
import {getMapId} from '../votes';

export type FinishedMatch = ReturnType<Matches['getFinishedMatches']>[number];

/** Does the same in every match, so that a graph of it is flat. */
export const STEADY_PLAYER = getPlayerId('lumen');

/** What one player did in a match. Each game shows its own choice of it. */
export interface PlayerStats {
  playerId: string;
  nickname: string;
  isWin: boolean;
  kills: number;
  deaths: number;
  assists: number;
  headshots: number;
  damage: number;
  place: number;
  score: number;
  bestLap: number;
}

export interface SideStats {
  faction: string;
  teamId: string;
  score: number;
  place: number;
  players: PlayerStats[];
}

export const sumBy = <T>(list: readonly T[], getValue: (item: T) => number): number =>
  list.reduce((total, item) => total + getValue(item), 0);

/** Follows from the match's id and result. What one side has killed, the next has died. */
export function getScoreboard({record, mode}: FinishedMatch): SideStats[] {
  const random = new SeededRandom(`scoreboard/${record.id}`);
  const {results = [], summaryResults: {factions, winner} = {}} = record;
  const getRoundsWon = (faction: string) => factions?.[faction]?.score ?? 0;
  const sides = Object.entries(record.teams).map(([faction, team]): SideStats => {
    const score = sumBy(results, round => round.factions[faction]?.score ?? 0);
    const place =
      1 +
      Object.keys(record.teams).filter(other => getRoundsWon(other) > getRoundsWon(faction)).length;
    const players = team.roster.map(({id, nickname}): PlayerStats => {
      const isSteady = id === STEADY_PLAYER;
      const getRandomValue = (min: number, max: number) =>
        isSteady ? (min + max) / 2 : random.between(min, max);
      const form = isSteady ? 10 : score;
      const kills = Math.round(
        mode.mode === 'ffa' ? getRandomValue(0, 1 + form / 4) : getRandomValue(4, 10 + form),
      );
      return {
        playerId: id,
        nickname,
        isWin: faction === winner,
        place,
        score,
        kills,
        deaths: 0,
        assists: Math.round(getRandomValue(0, 8)),
        headshots: Math.round(kills * getRandomValue(0.2, 0.7)),
        damage: Math.round(kills * 100 + getRandomValue(20, 260)),
        bestLap: getRandomValue(62, 66) - form / 5,
      };
    });
    return {faction, teamId: team.id, score, place, players};
  });
  for (const [i, {players}] of sides.entries()) {
    const victims = sides[(i + 1) % sides.length]?.players ?? [];
    for (let kill = sumBy(players, line => line.kills); kill > 0 && victims.length > 0; kill--) {
      random.pick(victims).deaths += 1;
    }
  }
  return sides;
}

/** By the id that the vote gives it. Where nobody has voted, chance has chosen. */
export function getPlayedMapId({record, mode}: FinishedMatch): string | undefined {
  if (mode.maps.length === 0) return undefined;
  const {map} = (record.voting ?? {}) as {map?: {pick?: string[]}};
  return map?.pick?.[0] ?? getMapId(new SeededRandom(record.id).pick(mode.maps));
}
