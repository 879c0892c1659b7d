import {HttpError} from '../http';
import {CaptainPick, SIDES, type Side} from './captainPick';
import type {Hub} from './hubs';
import {
  createRound,
  getRoundsToWin,
  type ManualResult,
  NO_PROPOSAL,
  parseProposal,
  type Round,
  summarizeRounds,
} from './manualResult';
import type {Player} from './players';
import type {Queue} from './queues';
import {makeId, type StoryGame} from './story';
import {Vote} from './votes';
import type {World} from './world';

type MatchState =
  | 'SCHEDULED'
  | 'CHECK_IN'
  | 'SUBSTITUTION'
  | 'CAPTAIN_PICK'
  | 'VOTING'
  | 'CONFIGURING'
  | 'READY'
  | 'ONGOING'
  | 'MANUAL_RESULT'
  | 'PAUSED'
  | 'FINISHED'
  | 'ABORTED'
  | 'CANCELLED';

export type Member = ReturnType<typeof createRosterEntry>;

export interface Team {
  id: string;
  name: string;
  avatar?: string;
  type: 'mix' | 'user' | 'premade';
  leader: string;
  roster: Member[];
  substitutes?: Member[];
}

/** The settings of a game's matches, including the special rules of some queues. */
export interface MatchFormat extends StoryGame {
  bestOf?: number;
  /** Whether two captains pick the teams. */
  hasCaptainPick?: boolean;
  /** Whether the captains report the result. */
  hasManualResult?: boolean;
}

/** A match in the match service's format, without the fields that differ between players. */
interface MatchRecord {
  id: string;
  version: number;
  state: MatchState;
  game: string;
  entity: {id: string; type: string};
  /** Only a free-for-all has more than two teams. */
  teams: {faction1: Team; faction2: Team} & Record<string, Team>;
  createdAt: string;
  manualResult?: ManualResult;
  results?: Round[];
  summaryResults?: Round & {afk: string[]; leavers: string[]};
  [field: string]: unknown;
}

interface StoredMatch {
  record: MatchRecord;
  mode: MatchFormat;
  /** The queue that the players rejoin if the match is canceled during the check-in. */
  queue?: Queue;
  /** The final score of each team, which is decided in advance. */
  scores: number[];
  onFinished?: () => void;
  /** The players whom a person controls. All other players are scripted. */
  realPlayers: Player[];
  /** The players who were signed in when their tournament announced this match. */
  notifiedPlayerIds?: string[];
  acceptedIds: Set<string>;
  checkInEnd: string;
  delays: MatchDelays;
  captainPick?: CaptainPick;
  vote?: Vote;
  /** The captains who still have to choose their team's line-up. */
  captainsChoosingLineUp?: string[];
}

export type MatchDelays = Matches['delays'];

const FINAL_STATES: readonly MatchState[] = ['FINISHED', 'ABORTED', 'CANCELLED'];

export const createOverview = ({
  modeName,
  teamSize,
  mode,
  bestOf = 1,
  hasManualResult,
}: MatchFormat) => ({
  name: modeName,
  label: {en: modeName},
  round: {
    to_play: bestOf,
    to_win: getRoundsToWin(bestOf),
    best_of: bestOf,
    label: {en: `Best of ${bestOf}`},
  },
  team_size: teamSize,
  game_type: mode,
  time_to_connect: 300,
  match_finished_type: {label: {en: hasManualResult ? 'Manual' : 'Automatic'}},
  match_configuration_type: {label: {en: 'Automatic'}},
});

/** Returns the states after the check-in. Games without maps have no vote. */
const getPlayStates = ({maps, hasCaptainPick, hasManualResult}: MatchFormat): MatchState[] => [
  ...(hasCaptainPick ? (['CAPTAIN_PICK'] as const) : []),
  ...(maps.length ? (['VOTING'] as const) : []),
  'CONFIGURING',
  'READY',
  'ONGOING',
  ...(hasManualResult ? (['MANUAL_RESULT'] as const) : []),
  'FINISHED',
];

/** A match whose teams and scores are known in advance, such as a tournament match. */
export interface Fixture extends Pick<StoredMatch, 'mode' | 'scores' | 'onFinished'> {
  id: string;
  teams: (Omit<Team, 'roster' | 'substitutes'> & {roster: string[]; substitutes?: string[]})[];
  /** The fields that the competition adds to the match record. */
  fields: Pick<MatchRecord, 'entity'> & Record<string, unknown>;
}

/** How long a match stays in a state that a person may want to read about or act in. */
const PATIENCE_MS = 300_000;

/** All matches. Each moves to its next state after a delay, or at once if `advance` is called. */
export class Matches {
  /** The default durations of a match's steps, in ms. Tests change them. */
  readonly delays = {
    search: 8000,
    /** The time between the check-ins of two scripted players. */
    accept: 900,
    checkIn: 120_000,
    substitution: PATIENCE_MS,
    /** Scripted captains pick and vote after this time. Others have `voteTurn`. */
    vote: 2000,
    voteTurn: PATIENCE_MS,
    configure: 4000,
    connect: PATIENCE_MS,
    play: PATIENCE_MS,
    /** Scripted captains report or accept results after this time. Others have `reportTurn`. */
    report: 5000,
    reportTurn: PATIENCE_MS,
  };
  private readonly matchesById = new Map<string, StoredMatch>();
  private createdCount = 0;

  constructor(private readonly world: World) {}

  private requireMatch(id: string): StoredMatch {
    const match = this.matchesById.get(id);
    if (!match) throw new HttpError(404, 'match_not_found', 'No such match');
    return match;
  }

  /** Returns a match, with the given player's own check-in status. */
  get(id: string, playerId?: string) {
    const match = this.requireMatch(id);
    const checkedIn = match.acceptedIds.has(playerId ?? '');
    if (!match.checkInEnd) return match.record;
    return {...match.record, checkIn: {...this.getCheckIn(match), checkedIn}};
  }

  /** Returns the player's current and scheduled matches, grouped by state. */
  getMatchesByState(playerId: string): Partial<Record<MatchState, unknown[]>> {
    const groups: Partial<Record<MatchState, unknown[]>> = {};
    for (const match of this.matchesById.values()) {
      const {state} = match.record;
      const isScheduled = state === 'SCHEDULED' && this.isInRoster(match, playerId);
      if (!isScheduled && !this.isCurrent(match, playerId)) continue;
      groups[state] = [...(groups[state] ?? []), this.toUserMatch(match)];
    }
    return groups;
  }

  findCurrentMatchId(playerId: string): string | undefined {
    return [...this.matchesById.values()].find(match => this.isCurrent(match, playerId))?.record.id;
  }

  isPlaying(playerId: string): boolean {
    return this.findCurrentMatchId(playerId) !== undefined;
  }

  /** Returns the matches that were played to the end, latest first, without canceled ones. */
  getFinishedMatches(
    isWanted: (record: MatchRecord) => boolean,
  ): Pick<StoredMatch, 'record' | 'mode'>[] {
    return [...this.matchesById.values()]
      .filter(({record}) => record.state === 'FINISHED' && isWanted(record))
      .sort((a, b) => Date.parse(`${b.record.finishedAt}`) - Date.parse(`${a.record.finishedAt}`));
  }

  /** Returns the teams and their players, or `undefined` if the match doesn't exist. */
  getFactions(id: string) {
    const teams = this.matchesById.get(id)?.record.teams;
    return (
      teams &&
      Object.entries(teams).map(([key, team]) => ({
        key,
        id: team.id,
        name: team.name,
        playerIds: team.roster.map(player => player.id),
      }))
    );
  }

  /** Returns all players of a match, including those whom no captain has picked yet. */
  getPlayerIds(id: string): string[] {
    const match = this.requireMatch(id);
    const pool = match.captainPick?.record.pool ?? [];
    return [...this.getRosterIds(match), ...pool.map(player => player.id)];
  }

  getVote(id: string): Vote {
    const {vote} = this.requireMatch(id);
    if (!vote) throw new HttpError(404, 'no_vote', 'Nobody votes on this match');
    return vote;
  }

  create(queue: Queue, realPlayers: Player[], delayOverrides: Partial<MatchDelays> = {}): string {
    const delays = {...this.delays, ...delayOverrides};
    const number = ++this.createdCount;
    const id = makeId(4, number);
    const hub = this.world.hubs.get(queue.entityId);
    const mode = this.world.queues.getFormat(queue);
    const players = this.addScriptedPlayers(realPlayers, mode);
    const match: StoredMatch = {
      queue,
      mode,
      scores: Array.from({length: mode.factions}, (_, i) => (i === 0 ? 13 : 10 - i)),
      onFinished: () => this.addResultToLeaderboards(match, hub),
      realPlayers,
      acceptedIds: new Set(),
      checkInEnd: this.getTime(delays.checkIn),
      delays,
      record: {
        id,
        version: 1,
        state: 'CHECK_IN',
        states: ['CHECK_IN', ...getPlayStates(mode)],
        game: mode.id,
        region: hub.region,
        entity: {id: queue.entityId, type: 'hub'},
        entityCustom: {},
        teams: createTeams(id, players, mode),
        gameModeType: mode.mode,
        calculateElo: true,
        tags: [],
        createdAt: this.getTime(),
        matchCustom: {overview: createOverview(mode), tree: {}},
      },
    };
    this.matchesById.set(id, match);
    this.emitToPlayers(match, 'match_status_update', this.toUserMatch(match));
    this.world.setTimer(delays.checkIn, () => this.cancel(id));
    // In every fourth match the last scripted player declines, to test canceled matches.
    this.scheduleScriptedCheckIns(match, players, number % 4 === 0);
    return id;
  }

  /** Adds a match without a check-in. The match doesn't start until `begin` is called. */
  schedule({id, mode, teams, fields, scores, onFinished}: Fixture): void {
    const factions = teams.map((team, i) => {
      const toRosterEntry = (player: string) =>
        createRosterEntry(this.world.getPlayer(player), mode.id);
      const lineUp = {
        roster: team.roster.map(toRosterEntry),
        substitutes: team.substitutes?.map(toRosterEntry),
      };
      return [`faction${i + 1}`, {...team, ...lineUp}];
    });
    const record: MatchRecord = {
      id,
      version: 1,
      state: 'SCHEDULED',
      game: mode.id,
      gameModeType: mode.mode,
      tags: [],
      states: ['SCHEDULED', ...getPlayStates(mode)],
      teams: Object.fromEntries(factions),
      createdAt: this.getTime(),
      matchCustom: {overview: createOverview(mode), tree: {}},
      ...fields,
    };
    const delays = {...this.delays};
    this.matchesById.set(id, {
      record,
      mode,
      scores,
      onFinished,
      delays,
      realPlayers: [],
      acceptedIds: new Set(),
      checkInEnd: '',
    });
  }

  /** Adds a scheduled match to the match lists of its signed-in players. */
  announce(id: string): void {
    const match = this.requireMatch(id);
    match.notifiedPlayerIds = this.getPlayerIds(id).filter(playerId =>
      this.world.logins.isSignedIn(playerId),
    );
    this.emitToPlayers(match, 'match_status_update', this.toUserMatch(match));
  }

  /** Starts a scheduled match. If no player is signed in, the steps before the game are skipped. */
  begin(id: string, delayOverrides: Partial<MatchDelays> = {}): void {
    const match = this.requireMatch(id);
    if (match.record.state !== 'SCHEDULED') return;
    Object.assign(match.delays, delayOverrides);
    match.realPlayers = this.getSignedInPlayers(match);
    match.captainsChoosingLineUp = Object.values(match.record.teams)
      .filter(({leader, substitutes}) => substitutes?.length && this.isRealPlayer(match, leader))
      .map(({leader}) => leader);
    if (match.realPlayers.length === 0) this.enterState(match, 'ONGOING');
    else if (match.captainsChoosingLineUp.length) this.enterState(match, 'SUBSTITUTION');
    else this.startPlay(match);
  }

  /** Ends a match at once. With `finishTime`, the match ended in the past and sends no events. */
  finish(id: string, finishTime?: number): void {
    const match = this.requireMatch(id);
    const {record, scores} = match;
    if (FINAL_STATES.includes(record.state)) return;
    const reportedResults = record.manualResult?.results;
    const results = reportedResults?.length ? reportedResults : [createRound(scores)];
    const summaryResults = {...summarizeRounds(results), afk: [], leavers: []};
    const changes = {
      state: 'FINISHED' as const,
      status: 'FINISHED',
      results,
      summaryResults,
      startedAt: record.startedAt ?? record.schedule,
      finishedAt: new Date(finishTime ?? this.world.now()).toISOString(),
    };
    if (finishTime === undefined) {
      this.updateMatch(match, changes);
      this.world.stats.updateRatings(match);
    } else Object.assign(record, changes);
    match.onFinished?.();
  }

  /** Pauses or resumes a match, as an admin can. */
  pause(id: string): MatchState {
    const match = this.requireMatchInState(id, 'READY', 'ONGOING', 'PAUSED');
    if (match.record.state === 'PAUSED') this.enterState(match, 'ONGOING');
    else this.updateMatch(match, {state: 'PAUSED'});
    return match.record.state;
  }

  /** Aborts a match, as an admin can. */
  abort(id: string): void {
    const match = this.requireMatch(id);
    if (!FINAL_STATES.includes(match.record.state)) this.updateMatch(match, {state: 'ABORTED'});
  }

  /** Removes a match from the players' histories and stats. */
  delete(id: string): void {
    this.abort(id);
    const match = this.requireMatch(id);
    if (match.record.state === 'FINISHED') this.world.stats.updateRatings(match, {isDeleted: true});
    this.matchesById.delete(id);
  }

  /** Makes the captains vote again, as an admin can. */
  restartVote(id: string): void {
    this.getVote(id);
    this.enterState(this.requireMatchInState(id, 'VOTING', 'CONFIGURING', 'READY'), 'VOTING');
    this.world.emit(`democracy-${id}`, 'voting_update', {entity: this.getVote(id).record});
  }

  accept(id: string, playerId: string): void {
    const match = this.requireMatch(id);
    if (match.record.state !== 'CHECK_IN') throw new HttpError(409, 'late', 'Check-in is over');
    if (!this.isInRoster(match, playerId))
      throw new HttpError(403, 'not_in_match', 'Not your match');
    match.acceptedIds.add(playerId);
    match.record.version += 1;
    // All players receive this event, so it must not contain one player's own check-in status.
    const checkIn = {...this.getCheckIn(match), checkedIn: false};
    this.emitToPlayers(match, 'match_check_in_update', {id, checkIn});
    // Only the player who accepted receives `checkedIn: true`, on all of their devices.
    this.world.emitToPlayer(playerId, 'match_private_update', {
      entity: {id, checkIn: {...checkIn, checkedIn: true}},
    });
    if (match.acceptedIds.size === checkIn.totalPlayers) this.startPlay(match);
  }

  /** Cancels the check-in. Players at fault get a cooldown, and all others rejoin the queue. */
  cancel(id: string, declinedBy?: string): void {
    const match = this.requireMatch(id);
    const {queue} = match;
    if (match.record.state !== 'CHECK_IN' || !queue) return;
    this.updateMatch(match, {state: 'CANCELLED', status: 'CANCELLED'});
    for (const player of match.realPlayers) {
      const isAtFault = declinedBy ? declinedBy === player.id : !match.acceptedIds.has(player.id);
      if (isAtFault) this.world.queues.leave(player.id, queue, true);
      // A captain might have put the player into another match in the meantime.
      else if (!this.isPlaying(player.id)) this.world.queues.join(player, queue);
    }
  }

  /** Sets which players and substitutes of a team play. Only the team's captain can do this. */
  setLineUp(id: string, playerId: string, lineUp: {team: string; roster: string[]}): void {
    const match = this.requireMatchInState(id, 'SUBSTITUTION');
    const {teams} = match.record;
    const side = this.requireCaptainSide(match, playerId);
    const team = teams[side];
    const availableMembers = [...team.roster, ...(team.substitutes ?? [])];
    const roster = availableMembers.filter(member => lineUp.roster?.includes(member.id));
    const isComplete = roster.length === match.mode.teamSize && lineUp.roster.includes(playerId);
    if (lineUp.team !== side || !isComplete) {
      throw new HttpError(400, 'invalid_lineup', 'This is no lineup of your team');
    }
    Object.assign(team, {
      roster,
      substitutes: availableMembers.filter(member => !roster.includes(member)),
    });
    // Replaced players still receive the match's events, so that their apps show the new lineup.
    const newPlayers = this.getSignedInPlayers(match).filter(
      ({id: newId}) => !this.isRealPlayer(match, newId),
    );
    match.realPlayers.push(...newPlayers);
    this.updateMatch(match, {teams});
    match.captainsChoosingLineUp = match.captainsChoosingLineUp?.filter(
      captain => captain !== playerId,
    );
    if (!match.captainsChoosingLineUp?.length)
      this.runUnlessChanged(match, match.delays.vote, () => this.startPlay(match));
  }

  pick(id: string, captainId: string, playerId: string): void {
    const match = this.requireMatchInState(id, 'CAPTAIN_PICK');
    match.captainPick?.pick(captainId, playerId);
    this.waitForPick(match);
  }

  proposeResult(id: string, playerId: string, rounds: unknown): void {
    const match = this.requireMatchInState(id, 'MANUAL_RESULT');
    const side = this.requireCaptainSide(match, playerId);
    if (match.record.manualResult?.agrees.length) {
      throw new HttpError(409, 'proposed', 'A result is up for review already');
    }
    const results = parseProposal(rounds, match.mode.bestOf ?? 1);
    const endTime = this.getTime(match.delays.reportTurn);
    this.waitForResult(match, {agrees: [side], results, endTime});
  }

  /** Accepts or rejects the result that the other captain has proposed. */
  reviewResult(id: string, playerId: string, isAgreed: boolean): void {
    const match = this.requireMatchInState(id, 'MANUAL_RESULT');
    const side = this.requireCaptainSide(match, playerId);
    const proposal = match.record.manualResult ?? NO_PROPOSAL;
    if (proposal.agrees.length !== 1 || proposal.agrees.includes(side)) {
      throw new HttpError(409, 'nothing_to_review', 'No result waits for your answer');
    }
    if (isAgreed) {
      this.updateMatch(match, {manualResult: {...proposal, agrees: [...proposal.agrees, side]}});
      this.finish(id);
    } else this.waitForResult(match, NO_PROPOSAL);
  }

  castVote(id: string, playerId: string, ballot: Parameters<Vote['cast']>[1]): void {
    this.getVote(id).cast(playerId, ballot);
    this.handleVote(this.requireMatch(id));
  }

  /** Moves a match to its next state at once, as if all players had done their part. */
  advance(id: string): MatchState {
    const match = this.requireMatch(id);
    const {record, vote, captainPick} = match;
    if (record.state === 'SCHEDULED') this.begin(id);
    else if (record.state === 'CHECK_IN') {
      for (const player of this.getRosterIds(match)) {
        if (record.state === 'CHECK_IN') this.accept(id, player);
      }
    } else if (record.state === 'SUBSTITUTION') this.startPlay(match);
    else if (record.state === 'CAPTAIN_PICK') {
      while (captainPick && !captainPick.isComplete) captainPick.pickFirstAvailable();
      this.waitForPick(match);
    } else if (record.state === 'VOTING') {
      while (vote && !vote.isComplete) vote.castFirstAvailable();
      this.handleVote(match);
    } else if (record.state === 'CONFIGURING') this.enterState(match, 'READY');
    else if (record.state === 'READY') this.enterState(match, 'ONGOING');
    else if (record.state === 'ONGOING' && match.mode.hasManualResult) {
      this.enterState(match, 'MANUAL_RESULT');
    } else if (record.state === 'MANUAL_RESULT' && !record.manualResult?.agrees.length) {
      const round = createRound(match.scores).factions;
      const rounds = Array(getRoundsToWin(match.mode.bestOf ?? 1)).fill(round);
      this.proposeResult(id, record.teams.faction2.leader, rounds);
    } else this.finish(id);
    return match.record.state;
  }

  /** Returns the given players, followed by scripted ones until all teams are full. */
  private addScriptedPlayers(realPlayers: Player[], mode: MatchFormat): Player[] {
    const {logins, players} = this.world;
    const realPlayerIds = new Set(realPlayers.map(({id}) => id));
    // Start at the end of the list, because testers usually sign in as one of the first players.
    const otherPlayers = [...players.values()]
      .reverse()
      .filter(({id, games}) => !realPlayerIds.has(id) && mode.id in games);
    return [
      ...realPlayers,
      ...otherPlayers.filter(({id}) => !logins.isSignedIn(id)),
      // Signed-in players haven't queued for this match, so they are the last choice.
      ...otherPlayers.filter(({id}) => logins.isSignedIn(id)),
    ].slice(0, mode.factions * mode.teamSize);
  }

  /** Makes the scripted players accept the match one after another. The last one may decline. */
  private scheduleScriptedCheckIns(
    match: StoredMatch,
    players: Player[],
    hasDecliner: boolean,
  ): void {
    const {record, delays} = match;
    const scriptedPlayers = players.filter(({id}) => !this.isRealPlayer(match, id));
    for (const [i, player] of scriptedPlayers.entries()) {
      const isDecliner = hasDecliner && i === scriptedPlayers.length - 1;
      this.world.setTimer(delays.accept * (i + 1), () => {
        if (record.state !== 'CHECK_IN') return;
        if (isDecliner) this.cancel(record.id, player.id);
        else this.accept(record.id, player.id);
      });
    }
  }

  private addResultToLeaderboards(match: StoredMatch, hub: Hub): void {
    const {teams, summaryResults} = match.record;
    const winners = teams[summaryResults?.winner ?? '']?.roster ?? [];
    this.world.hubLeaderboards.addMatchResult(
      hub,
      this.getRosterIds(match),
      winners.map(({id}) => id),
    );
  }

  private startPlay(match: StoredMatch): void {
    this.enterState(match, getPlayStates(match.mode)[0] as MatchState);
  }

  private enterState(match: StoredMatch, state: MatchState): void {
    const {id, teams} = match.record;
    const {configure, connect, play, voteTurn} = match.delays;
    const advanceAfter = (ms: number) =>
      this.world.setTimer(ms, () => {
        if (match.record.state === state) this.advance(id);
      });
    if (state === 'SUBSTITUTION') {
      this.updateMatch(match, {
        state,
        substitution: {endTime: this.getTime(match.delays.substitution)},
      });
      advanceAfter(match.delays.substitution);
    } else if (state === 'CAPTAIN_PICK') {
      match.captainPick = new CaptainPick(teams);
      this.waitForPick(match);
    } else if (state === 'VOTING') {
      const voters = {faction1: [teams.faction1.leader], faction2: [teams.faction2.leader]};
      match.vote = new Vote(id, voters, voteTurn, this.world, match.mode.bestOf);
      this.updateMatch(match, match.record.voting ? {state, voting: null} : {state});
      this.waitForVote(match);
    } else if (state === 'CONFIGURING') {
      this.updateMatch(match, {state, voting: match.vote?.result});
      advanceAfter(configure);
    } else if (state === 'READY') {
      const clientCustom = {
        server: {ip: '192.0.2.14', port: 27015},
        lobbyName: teams.faction1.name,
      };
      const configuredAt = this.getTime();
      this.updateMatch(match, {state, clientCustom, configuredAt, timeToConnect: 300});
      advanceAfter(connect);
    } else if (state === 'ONGOING') {
      this.updateMatch(match, {state, startedAt: this.getTime()});
      advanceAfter(play);
    } else if (state === 'MANUAL_RESULT') this.waitForResult(match, NO_PROPOSAL);
  }

  private waitForPick(match: StoredMatch): void {
    const {captainPick, delays, record, mode} = match;
    if (!captainPick) return;
    this.updateMatch(match, {
      state: 'CAPTAIN_PICK',
      teams: record.teams,
      captainPick: {...captainPick.record, turnEndTime: this.getTime(delays.voteTurn)},
    });
    if (captainPick.isComplete) {
      this.enterState(match, getPlayStates(mode)[1] as MatchState);
      return;
    }
    const turnMs = this.isRealPlayer(match, captainPick.currentCaptain)
      ? delays.voteTurn
      : delays.vote;
    this.runUnlessChanged(match, turnMs, () => {
      captainPick.pickFirstAvailable();
      this.waitForPick(match);
    });
  }

  /** Waits for the captains. When their time is up, `advance` reports or accepts a result. */
  private waitForResult(match: StoredMatch, manualResult: ManualResult): void {
    const {record, delays} = match;
    this.updateMatch(match, {state: 'MANUAL_RESULT', manualResult});
    const isWaitingForRealPlayer = SIDES.some(
      side =>
        !manualResult.agrees.includes(side) && this.isRealPlayer(match, record.teams[side].leader),
    );
    const turnMs = isWaitingForRealPlayer ? delays.reportTurn : delays.report;
    this.runUnlessChanged(match, turnMs, () => this.advance(record.id));
  }

  private runUnlessChanged({record}: StoredMatch, ms: number, callback: () => void): void {
    const {version} = record;
    this.world.setTimer(ms, () => {
      if (record.version === version) callback();
    });
  }

  private requireMatchInState(id: string, ...states: MatchState[]): StoredMatch {
    const match = this.requireMatch(id);
    if (!states.includes(match.record.state))
      throw new HttpError(409, 'late', 'The match has moved on');
    return match;
  }

  private requireCaptainSide({record}: StoredMatch, playerId: string): Side {
    const side = SIDES.find(key => record.teams[key].leader === playerId);
    if (!side) throw new HttpError(403, 'not_captain', 'Only for captains');
    return side;
  }

  private isRealPlayer({realPlayers}: StoredMatch, playerId: string): boolean {
    return realPlayers.some(({id}) => id === playerId);
  }

  private waitForVote(match: StoredMatch): void {
    const {vote, delays} = match;
    if (!vote) return;
    const {round} = vote.record.conditions;
    const isRealPlayer = this.isRealPlayer(match, vote.currentCaptain);
    this.world.setTimer(isRealPlayer ? delays.voteTurn : delays.vote, () => {
      const isOpen = match.record.state === 'VOTING' && match.vote === vote;
      if (!isOpen || vote.record.conditions.round !== round) return;
      vote.castFirstAvailable();
      this.handleVote(match);
    });
  }

  private handleVote(match: StoredMatch): void {
    const {vote, record} = match;
    if (!vote) return;
    this.world.emit(`democracy-${record.id}`, 'voting_update', {entity: vote.record});
    if (vote.isComplete) this.enterState(match, 'CONFIGURING');
    else this.waitForVote(match);
  }

  /** Changes a match, and notifies its players and everybody who has the match room open. */
  private updateMatch(match: StoredMatch, changes: Partial<MatchRecord>): void {
    const {record} = match;
    const entity = {id: record.id, version: record.version + 1, ...changes};
    Object.assign(record, entity);
    const event = Object.keys(changes).join() === 'state' ? 'match_state_update' : 'match_update';
    this.emitToPlayers(match, 'match_status_update', this.toUserMatch(match));
    this.world.emit(`room_${record.id}`, event, {entity});
  }

  private emitToPlayers(match: StoredMatch, event: string, entity: unknown): void {
    for (const id of this.getNotifiedPlayerIds(match)) this.world.emitToPlayer(id, event, {entity});
  }

  private getRosterIds({record: {teams}}: StoredMatch): string[] {
    return Object.values(teams).flatMap(({roster}) => roster.map(({id}) => id));
  }

  private getSignedInPlayers(match: StoredMatch): Player[] {
    return this.getRosterIds(match)
      .filter(id => this.world.logins.isSignedIn(id))
      .map(id => this.world.getPlayer(id));
  }

  private isInRoster(match: StoredMatch, playerId: string): boolean {
    return this.getRosterIds(match).includes(playerId);
  }

  /** Players who only fill up a team don't count, because somebody may sign in as them to play. */
  private isCurrent(match: StoredMatch, playerId: string): boolean {
    const {state} = match.record;
    const isInProgress = state !== 'SCHEDULED' && !FINAL_STATES.includes(state);
    return isInProgress && this.getNotifiedPlayerIds(match).includes(playerId);
  }

  private getNotifiedPlayerIds({realPlayers, notifiedPlayerIds = []}: StoredMatch): string[] {
    return [...new Set([...realPlayers.map(({id}) => id), ...notifiedPlayerIds])];
  }

  private getCheckIn({acceptedIds, checkInEnd, mode}: StoredMatch) {
    return {
      totalCheckedIn: acceptedIds.size,
      totalPlayers: mode.factions * mode.teamSize,
      endTime: checkInEnd,
    };
  }

  /** Returns the short form of a match, which is used in a player's list of matches. */
  private toUserMatch({record, mode}: StoredMatch) {
    const {id, state, status, game, gameModeType, createdAt, schedule, teams} = record;
    const toTeamSummary = ({name, roster}: Team) => ({
      name,
      roster: roster.map(player => ({id: player.id})),
    });
    return {
      id,
      state,
      status,
      game,
      gameModeType,
      createdAt,
      schedule,
      playing: true,
      entity: {id: record.entity.id},
      teams: Object.fromEntries(
        Object.entries(teams).map(([key, team]) => [key, toTeamSummary(team)]),
      ),
      gameModeLabel: {en: mode.modeName},
    };
  }

  private getTime(delayMs = 0): string {
    return new Date(this.world.now() + delayMs).toISOString();
  }
}

function createTeams(
  matchId: string,
  players: Player[],
  {id: game, factions, teamSize, hasCaptainPick}: MatchFormat,
): MatchRecord['teams'] {
  // Players who queued together share a team. If captains pick the teams, the first two players
  // must lead different teams instead.
  const getTeamIndex = (playerIndex: number) =>
    hasCaptainPick ? playerIndex % factions : Math.floor(playerIndex / teamSize);
  const teams = Array.from({length: factions}, (_, teamIndex) => {
    const members = players.filter((_, i) => getTeamIndex(i) === teamIndex);
    return [`faction${teamIndex + 1}`, createTeam(matchId, teamIndex + 1, members, game)];
  });
  return Object.fromEntries(teams);
}

function createTeam(matchId: string, number: number, players: Player[], game: string): Team {
  const [leader] = players;
  return {
    id: `${matchId}-${number}`,
    name: `team_${leader?.nickname}`,
    avatar: leader?.avatar,
    type: 'mix',
    leader: leader?.id ?? '',
    roster: players.map(player => createRosterEntry(player, game)),
  };
}

function createRosterEntry({id, nickname, avatar, games}: Player, game: string) {
  return {id, nickname, avatar, gameSkillLevel: games[game]?.skill_level ?? 1};
}
