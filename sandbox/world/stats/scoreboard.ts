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

function createPlayerStats(
  {id, nickname}: {id: string; nickname: string},
  side: Pick<PlayerStats, 'isWin' | 'place' | 'score'>,
  isFfa: boolean,
  random: SeededRandom,
): PlayerStats {
  const isSteady = id === STEADY_PLAYER;
  const getValue = (min: number, max: number) =>
    isSteady ? (min + max) / 2 : random.between(min, max);
  const form = isSteady ? 10 : side.score;
  const kills = Math.round(isFfa ? getValue(0, 1 + form / 4) : getValue(4, 10 + form));
  return {
    playerId: id,
    nickname,
    ...side,
    kills,
    deaths: 0,
    assists: Math.round(getValue(0, 8)),
    headshots: Math.round(kills * getValue(0.2, 0.7)),
    damage: Math.round(kills * 100 + getValue(20, 260)),
    bestLap: getValue(62, 66) - form / 5,
  };
}

/** The kills of each side are the deaths of the next one, so that both numbers add up. */
function assignDeaths(sides: SideStats[], random: SeededRandom): void {
  for (const [i, {players}] of sides.entries()) {
    const victims = sides[(i + 1) % sides.length]?.players ?? [];
    if (victims.length === 0) continue;
    const killCount = sumBy(players, ({kills}) => kills);
    for (let kill = 0; kill < killCount; kill++) random.pick(victims).deaths += 1;
  }
}

/** Returns random stats, which are the same on each call because the match's ID is the seed. */
export function getScoreboard({record, mode}: FinishedMatch): SideStats[] {
  const random = new SeededRandom(`scoreboard/${record.id}`);
  const {results = [], summaryResults: {factions, winner} = {}} = record;
  const getRoundsWon = (faction: string) => factions?.[faction]?.score ?? 0;
  const sides = Object.entries(record.teams).map(([faction, team]): SideStats => {
    const score = sumBy(results, round => round.factions[faction]?.score ?? 0);
    const betterFactions = Object.keys(record.teams).filter(
      other => getRoundsWon(other) > getRoundsWon(faction),
    );
    const place = betterFactions.length + 1;
    const side = {isWin: faction === winner, place, score};
    const players = team.roster.map(player =>
      createPlayerStats(player, side, mode.mode === 'ffa', random),
    );
    return {faction, teamId: team.id, score, place, players};
  });
  assignDeaths(sides, random);
  return sides;
}

/** Returns the ID of the map that won the vote. Without a vote, the map is chosen at random. */
export function getPlayedMapId({record, mode}: FinishedMatch): string | undefined {
  if (mode.maps.length === 0) return undefined;
  const {map} = (record.voting ?? {}) as {map?: {pick?: string[]}};
  return map?.pick?.[0] ?? getMapId(new SeededRandom(record.id).pick(mode.maps));
}
