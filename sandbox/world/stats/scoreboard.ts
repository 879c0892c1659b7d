import {SeededRandom} from '../../drawing/SeededRandom';
import type {Matches} from '../matches';
import {getPlayerId} from '../story';
import {getMapId} from '../votes';

export type FinishedMatch = ReturnType<Matches['getFinishedMatches']>[number];

/** This player has the same stats in every match, to test how the app draws a flat graph. */
export const STEADY_PLAYER = getPlayerId('lumen');

/** A player's stats in one match. Each game displays only some of them. */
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

/** Returns the same random stats on each call. The kills of one side are the deaths of the next. */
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

/** Returns the ID of the map that won the vote. Without a vote, the map is chosen at random. */
export function getPlayedMapId({record, mode}: FinishedMatch): string | undefined {
  if (mode.maps.length === 0) return undefined;
  const {map} = (record.voting ?? {}) as {map?: {pick?: string[]}};
  return map?.pick?.[0] ?? getMapId(new SeededRandom(record.id).pick(mode.maps));
}
