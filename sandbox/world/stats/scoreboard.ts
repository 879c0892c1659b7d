import {Dice} from '../../drawing/dice';
import type {Matches} from '../matches';
import {playerId} from '../story';
import {mapIdOf} from '../votes';

export type Played = ReturnType<Matches['finished']>[number];

/** Does the same in every match, so that a graph of it is flat. */
export const STEADY_PLAYER = playerId('lumen');

/** What one player did in a match. Each game shows its own choice of it. */
export interface Line {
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

export interface Side {
  faction: string;
  teamId: string;
  score: number;
  place: number;
  lines: Line[];
}

export const sum = <T>(list: readonly T[], read: (item: T) => number): number =>
  list.reduce((total, item) => total + read(item), 0);

/** Follows from the match's id and result. What one side has killed, the next has died. */
export function scoreboardOf({record, mode}: Played): Side[] {
  const dice = new Dice(`scoreboard/${record.id}`);
  const {results = [], summaryResults: {factions, winner} = {}} = record;
  const wonBy = (faction: string) => factions?.[faction]?.score ?? 0;
  const sides = Object.entries(record.teams).map(([faction, team]): Side => {
    const score = sum(results, round => round.factions[faction]?.score ?? 0);
    const place =
      1 + Object.keys(record.teams).filter(other => wonBy(other) > wonBy(faction)).length;
    const lines = team.roster.map(({id, nickname}): Line => {
      const isSteady = id === STEADY_PLAYER;
      const roll = (least: number, most: number) =>
        isSteady ? (least + most) / 2 : dice.between(least, most);
      const form = isSteady ? 10 : score;
      const kills = Math.round(mode.mode === 'ffa' ? roll(0, 1 + form / 4) : roll(4, 10 + form));
      return {
        playerId: id,
        nickname,
        isWin: faction === winner,
        place,
        score,
        kills,
        deaths: 0,
        assists: Math.round(roll(0, 8)),
        headshots: Math.round(kills * roll(0.2, 0.7)),
        damage: Math.round(kills * 100 + roll(20, 260)),
        bestLap: roll(62, 66) - form / 5,
      };
    });
    return {faction, teamId: team.id, score, place, lines};
  });
  for (const [i, {lines}] of sides.entries()) {
    const victims = sides[(i + 1) % sides.length]?.lines ?? [];
    for (let kill = sum(lines, line => line.kills); kill > 0 && victims.length > 0; kill--) {
      dice.pick(victims).deaths += 1;
    }
  }
  return sides;
}

/** By the id that the vote gives it. Where nobody has voted, chance has chosen. */
export function mapOf({record, mode}: Played): string | undefined {
  if (mode.maps.length === 0) return undefined;
  const {map} = (record.voting ?? {}) as {map?: {pick?: string[]}};
  return map?.pick?.[0] ?? mapIdOf(new Dice(record.id).pick(mode.maps));
}
