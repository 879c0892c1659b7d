import {Refusal} from '../http';
import {CaptainPick, SIDES, type Side} from './captainPick';
import {
  type ManualResult,
  NO_PROPOSAL,
  type Round,
  readProposal,
  roundOf,
  roundsToWin,
  summaryOf,
} from './manualResult';
import type {Player} from './players';
import type {Queue} from './queues';
import {gameOf, makeId, type StoryGame} from './story';
import {Vote} from './votes';
import type {World} from './world';

type State =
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

export type Member = ReturnType<typeof rosterEntry>;

export interface Team {
  id: string;
  name: string;
  avatar?: string;
  type: 'mix' | 'user' | 'premade';
  leader: string;
  roster: Member[];
  substitutes?: Member[];
}

/** How a game is played, in a queue that has rules of its own. */
export interface Format extends StoryGame {
  bestOf?: number;
  /** Two captains pick the teams. */
  hasCaptainPick?: boolean;
  /** The captains report the result. */
  hasManualResult?: boolean;
}

/** What the match service answers, without what differs by who asks. */
interface MatchRecord {
  id: string;
  version: number;
  state: State;
  game: string;
  entity: {id: string; type: string};
  /** Two, but for a free-for-all. */
  teams: {faction1: Team; faction2: Team} & Record<string, Team>;
  createdAt: string;
  manualResult?: ManualResult;
  results?: Round[];
  summaryResults?: Round & {afk: string[]; leavers: string[]};
  [field: string]: unknown;
}

interface Running {
  record: MatchRecord;
  mode: Format;
  /** Where its players return to when it is called off. */
  queue?: Queue;
  /** What each team will have scored, in their order. */
  scores: number[];
  onFinished?: () => void;
  /** Players of the sandbox play by the scripts below, these don't. */
  humans: Player[];
  /** Who was signed in when their tournament called them to it. */
  told?: string[];
  accepted: Set<string>;
  checkInEnd: string;
  pace: Pace;
  captainPick?: CaptainPick;
  vote?: Vote;
  /** The captains whose lineups are waited for. */
  choosing?: string[];
}

/** How long things take, in ms. */
export type Pace = Matches['pace'];

const OVER: readonly State[] = ['FINISHED', 'ABORTED', 'CANCELLED'];

export const overviewOf = ({modeName, teamSize, mode, bestOf = 1, hasManualResult}: Format) => ({
  name: modeName,
  label: {en: modeName},
  round: {
    to_play: bestOf,
    to_win: roundsToWin(bestOf),
    best_of: bestOf,
    label: {en: `Best of ${bestOf}`},
  },
  team_size: teamSize,
  game_type: mode,
  time_to_connect: 300,
  match_finished_type: {label: {en: hasManualResult ? 'Manual' : 'Automatic'}},
  match_configuration_type: {label: {en: 'Automatic'}},
});

/** Only where there are maps is there something to vote on. */
const statesOfPlay = ({maps, hasCaptainPick, hasManualResult}: Format): State[] => [
  ...(hasCaptainPick ? (['CAPTAIN_PICK'] as const) : []),
  ...(maps.length ? (['VOTING'] as const) : []),
  'CONFIGURING',
  'READY',
  'ONGOING',
  ...(hasManualResult ? (['MANUAL_RESULT'] as const) : []),
  'FINISHED',
];

/** A match whose teams are known beforehand. */
export interface Fixture extends Pick<Running, 'mode' | 'scores' | 'onFinished'> {
  id: string;
  teams: (Omit<Team, 'roster' | 'substitutes'> & {roster: string[]; substitutes?: string[]})[];
  /** What its competition adds to the record. */
  fields: Pick<MatchRecord, 'entity'> & Record<string, unknown>;
}

/** Matches from the moment that they are found. Each goes its way by itself, or is moved on. */
export class Matches {
  /** Of every new match that isn't given another. Tests change it. */
  readonly pace = {
    search: 8000,
    /** Between two players of the sandbox who accept. */
    accept: 900,
    checkIn: 30_000,
    substitution: 45_000,
    /** A captain of the sandbox picks and votes this fast, any other has the whole turn. */
    vote: 2000,
    voteTurn: 30_000,
    configure: 4000,
    connect: 20_000,
    play: 60_000,
    /** A captain of the sandbox reports or agrees to a result this fast, any other has the turn. */
    report: 5000,
    reportTurn: 300_000,
  };
  private readonly all = new Map<string, Running>();
  private found = 0;

  constructor(private readonly world: World) {}

  private running(id: string): Running {
    const match = this.all.get(id);
    if (!match) throw new Refusal(404, 'match_not_found', 'No such match');
    return match;
  }

  /** The match as one player sees it. */
  get(id: string, playerId?: string) {
    const match = this.running(id);
    const checkedIn = match.accepted.has(playerId ?? '');
    if (!match.checkInEnd) return match.record;
    return {...match.record, checkIn: {...this.checkInOf(match), checkedIn}};
  }

  /** The matches that a player is in now or is scheduled for, by state. */
  byState(playerId: string): Partial<Record<State, unknown[]>> {
    const groups: Partial<Record<State, unknown[]>> = {};
    for (const match of this.all.values()) {
      const {state} = match.record;
      const isAhead = state === 'SCHEDULED' && this.isIn(match, playerId);
      if (!isAhead && !this.isCurrent(match, playerId)) continue;
      groups[state] = [...(groups[state] ?? []), this.userMatch(match)];
    }
    return groups;
  }

  /** The id of the match that a player is in now. */
  currentOf(playerId: string): string | undefined {
    return [...this.all.values()].find(match => this.isCurrent(match, playerId))?.record.id;
  }

  isPlaying(playerId: string): boolean {
    return this.currentOf(playerId) !== undefined;
  }

  /** The matches that have been played to their end, the latest first. */
  finished(isWanted: (record: MatchRecord) => boolean): Pick<Running, 'record' | 'mode'>[] {
    return [...this.all.values()]
      .filter(({record}) => record.state === 'FINISHED' && isWanted(record))
      .sort((a, b) => Date.parse(`${b.record.finishedAt}`) - Date.parse(`${a.record.finishedAt}`));
  }

  /** Who plays against whom; nothing for a match that doesn't exist. */
  factionsOf(id: string) {
    const teams = this.all.get(id)?.record.teams;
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

  /** Also those who still wait to be picked. */
  playerIdsOf(id: string): string[] {
    const match = this.running(id);
    const pool = match.captainPick?.record.pool ?? [];
    return [...this.playersOf(match), ...pool.map(player => player.id)];
  }

  voteOf(id: string): Vote {
    const {vote} = this.running(id);
    if (!vote) throw new Refusal(404, 'no_vote', 'Nobody votes on this match');
    return vote;
  }

  create(queue: Queue, humans: Player[], changes: Partial<Pace> = {}): string {
    const pace = {...this.pace, ...changes};
    const number = ++this.found;
    const id = makeId(4, number);
    const hub = this.world.hubs.get(queue.entityId);
    const mode: Format = this.world.queues.formatOf(queue) ?? gameOf(hub.game);
    const ids = new Set(humans.map(player => player.id));
    // Whoever is signed in plays for themselves, and hasn't asked for this match: they fill up a team
    // only when nobody else is left. People sign in as the first ones, perhaps a moment later.
    const isBusy = ({id}: Player) => Number(this.world.logins.isSignedIn(id));
    const others = [...this.world.players.values()]
      .reverse()
      .filter(({id, games}) => !ids.has(id) && mode.id in games)
      .sort((a, b) => isBusy(a) - isBusy(b));
    const players = [...humans, ...others].slice(0, mode.factions * mode.teamSize);
    // People play together, unless there are captains to be: then the first two are those.
    const sideOf = (place: number) =>
      mode.hasCaptainPick ? place % mode.factions : Math.floor(place / mode.teamSize);
    const sides = Array.from({length: mode.factions}, (_, i) =>
      makeTeam(
        id,
        i + 1,
        players.filter((_, place) => sideOf(place) === i),
        mode.id,
      ),
    );
    const teams = Object.fromEntries(
      sides.map((team, i) => [`faction${i + 1}`, team]),
    ) as MatchRecord['teams'];
    const match: Running = {
      queue,
      mode,
      scores: sides.map((_, i) => (i === 0 ? 13 : 10 - i)),
      onFinished: () => {
        const winners = teams[match.record.summaryResults?.winner ?? '']?.roster ?? [];
        this.world.hubLeaderboards.countMatch(
          hub,
          this.playersOf(match),
          winners.map(({id}) => id),
        );
      },
      humans,
      accepted: new Set(),
      checkInEnd: this.time(pace.checkIn),
      pace,
      record: {
        id,
        version: 1,
        state: 'CHECK_IN',
        states: ['CHECK_IN', ...statesOfPlay(mode)],
        game: mode.id,
        region: hub.region,
        entity: {id: queue.entityId, type: 'hub'},
        entityCustom: {},
        teams,
        gameModeType: mode.mode,
        calculateElo: true,
        tags: [],
        createdAt: this.time(),
        matchCustom: {overview: overviewOf(mode), tree: {}},
      },
    };
    this.all.set(id, match);
    this.pushToPlayers(match, 'match_status_update', this.userMatch(match));
    this.world.after(pace.checkIn, () => this.cancel(id));
    const scripted = players.filter(player => !ids.has(player.id));
    for (const [i, player] of scripted.entries()) {
      // In every fourth match somebody has changed their mind.
      const isDecliner = number % 4 === 0 && i === scripted.length - 1;
      this.world.after(pace.accept * (i + 1), () => {
        if (match.record.state !== 'CHECK_IN') return;
        if (isDecliner) this.cancel(id, player.id);
        else this.accept(id, player.id);
      });
    }
    return id;
  }

  /** It waits until it is begun, and needs no check-in. */
  schedule({id, mode, teams, fields, scores, onFinished}: Fixture): void {
    const factions = teams.map((team, i) => {
      const entry = (player: string) => rosterEntry(this.world.player(player), mode.id);
      const lineUp = {roster: team.roster.map(entry), substitutes: team.substitutes?.map(entry)};
      return [`faction${i + 1}`, {...team, ...lineUp}];
    });
    const record: MatchRecord = {
      id,
      version: 1,
      state: 'SCHEDULED',
      game: mode.id,
      gameModeType: mode.mode,
      tags: [],
      states: ['SCHEDULED', ...statesOfPlay(mode)],
      teams: Object.fromEntries(factions),
      createdAt: this.time(),
      matchCustom: {overview: overviewOf(mode), tree: {}},
      ...fields,
    };
    const pace = {...this.pace};
    this.all.set(id, {
      record,
      mode,
      scores,
      onFinished,
      pace,
      humans: [],
      accepted: new Set(),
      checkInEnd: '',
    });
  }

  /** From now on it stands in the lists of those who are signed in. */
  announce(id: string): void {
    const match = this.running(id);
    match.told = this.playerIdsOf(id).filter(playerId => this.world.logins.isSignedIn(playerId));
    this.pushToPlayers(match, 'match_status_update', this.userMatch(match));
  }

  /** Whoever of its players is signed in plays it step by step. The others just play. */
  begin(id: string, changes: Partial<Pace> = {}): void {
    const match = this.running(id);
    if (match.record.state !== 'SCHEDULED') return;
    Object.assign(match.pace, changes);
    match.humans = this.playersOf(match)
      .filter(player => this.world.logins.isSignedIn(player))
      .map(player => this.world.player(player));
    match.choosing = Object.values(match.record.teams)
      .filter(({leader, substitutes}) => substitutes?.length && this.isHuman(match, leader))
      .map(({leader}) => leader);
    if (match.humans.length === 0) this.enter(match, 'ONGOING');
    else if (match.choosing.length) this.enter(match, 'SUBSTITUTION');
    else this.play(match);
  }

  /** Ends a match at once. Nobody hears of one that has ended at some time in the past. */
  finish(id: string, at?: number): void {
    const match = this.running(id);
    const {record, scores} = match;
    if (OVER.includes(record.state)) return;
    const reported = record.manualResult?.results;
    const results = reported?.length ? reported : [roundOf(scores)];
    const summaryResults = {...summaryOf(results), afk: [], leavers: []};
    const ending = {
      state: 'FINISHED' as const,
      status: 'FINISHED',
      results,
      summaryResults,
      startedAt: record.startedAt ?? record.schedule,
      finishedAt: new Date(at ?? this.world.now()).toISOString(),
    };
    if (at === undefined) this.change(match, ending);
    else Object.assign(record, ending);
    match.onFinished?.();
  }

  /** An admin holds a match up, or lets it go on. */
  pause(id: string): State {
    const match = this.runningIn(id, 'READY', 'ONGOING', 'PAUSED');
    if (match.record.state === 'PAUSED') this.enter(match, 'ONGOING');
    else this.change(match, {state: 'PAUSED'});
    return match.record.state;
  }

  /** An admin calls a match off. */
  abort(id: string): void {
    const match = this.running(id);
    if (!OVER.includes(match.record.state)) this.change(match, {state: 'ABORTED'});
  }

  /** An admin has the captains vote once more. */
  revote(id: string): void {
    this.voteOf(id);
    this.enter(this.runningIn(id, 'VOTING', 'CONFIGURING', 'READY'), 'VOTING');
    this.world.push(`democracy-${id}`, 'voting_update', {entity: this.voteOf(id).record});
  }

  accept(id: string, playerId: string): void {
    const match = this.running(id);
    if (match.record.state !== 'CHECK_IN') throw new Refusal(409, 'late', 'Check-in is over');
    if (!this.isIn(match, playerId)) throw new Refusal(403, 'not_in_match', 'Not your match');
    match.accepted.add(playerId);
    match.record.version += 1;
    // What everybody hears says nothing of the listener's own answer.
    const checkIn = {...this.checkInOf(match), checkedIn: false};
    this.pushToPlayers(match, 'match_check_in_update', {id, checkIn});
    // Their own answer reaches the player alone, on every device.
    this.world.pushToPlayer(playerId, 'match_private_update', {
      entity: {id, checkIn: {...checkIn, checkedIn: true}},
    });
    if (match.accepted.size === checkIn.totalPlayers) this.play(match);
  }

  /** Ends a check-in: somebody has declined, or not everybody has accepted in time. */
  cancel(id: string, declinedBy?: string): void {
    const match = this.running(id);
    const {queue} = match;
    if (match.record.state !== 'CHECK_IN' || !queue) return;
    this.change(match, {state: 'CANCELLED', status: 'CANCELLED'});
    for (const player of match.humans) {
      const isAtFault = declinedBy ? declinedBy === player.id : !match.accepted.has(player.id);
      if (!isAtFault) this.world.queues.join(player, queue);
      else this.world.queues.leave(player.id, queue, true);
    }
  }

  /** A captain names who plays, of the team's players and substitutes. */
  substitute(id: string, playerId: string, lineUp: {team: string; roster: string[]}): void {
    const match = this.runningIn(id, 'SUBSTITUTION');
    const {teams} = match.record;
    const side = this.sideOfCaptain(match, playerId);
    const team = teams[side];
    const everybody = [...team.roster, ...(team.substitutes ?? [])];
    const roster = everybody.filter(member => lineUp.roster?.includes(member.id));
    const isWhole = roster.length === match.mode.teamSize && lineUp.roster.includes(playerId);
    if (lineUp.team !== side || !isWhole) {
      throw new Refusal(400, 'invalid_lineup', 'This is no lineup of your team');
    }
    Object.assign(team, {roster, substitutes: everybody.filter(one => !roster.includes(one))});
    this.change(match, {teams});
    match.choosing = match.choosing?.filter(captain => captain !== playerId);
    if (!match.choosing?.length) this.unlessChanged(match, match.pace.vote, () => this.play(match));
  }

  pick(id: string, captainId: string, playerId: string): void {
    const match = this.runningIn(id, 'CAPTAIN_PICK');
    match.captainPick?.pick(captainId, playerId);
    this.awaitPick(match);
  }

  proposeResult(id: string, playerId: string, rounds: unknown): void {
    const match = this.runningIn(id, 'MANUAL_RESULT');
    const side = this.sideOfCaptain(match, playerId);
    if (match.record.manualResult?.agrees.length) {
      throw new Refusal(409, 'proposed', 'A result is up for review already');
    }
    const results = readProposal(rounds, match.mode.bestOf ?? 1);
    const endTime = this.time(match.pace.reportTurn);
    this.awaitResult(match, {agrees: [side], results, endTime});
  }

  /** The other captain's answer to a proposed result. */
  reviewResult(id: string, playerId: string, isAgreed: boolean): void {
    const match = this.runningIn(id, 'MANUAL_RESULT');
    const side = this.sideOfCaptain(match, playerId);
    const proposal = match.record.manualResult ?? NO_PROPOSAL;
    if (proposal.agrees.length !== 1 || proposal.agrees.includes(side)) {
      throw new Refusal(409, 'nothing_to_review', 'No result waits for your answer');
    }
    if (isAgreed) {
      this.change(match, {manualResult: {...proposal, agrees: [...proposal.agrees, side]}});
      this.finish(id);
    } else this.awaitResult(match, NO_PROPOSAL);
  }

  castVote(id: string, playerId: string, ballot: Parameters<Vote['cast']>[1]): void {
    this.voteOf(id).cast(playerId, ballot);
    this.afterVote(this.running(id));
  }

  /** Brings a match to its next state at once, as if everybody had done their part. */
  advance(id: string): State {
    const match = this.running(id);
    const {record, vote, captainPick} = match;
    if (record.state === 'SCHEDULED') this.begin(id);
    else if (record.state === 'CHECK_IN') {
      for (const player of this.playersOf(match)) {
        if (record.state === 'CHECK_IN') this.accept(id, player);
      }
    } else if (record.state === 'SUBSTITUTION') this.play(match);
    else if (record.state === 'CAPTAIN_PICK') {
      while (captainPick && !captainPick.isComplete) captainPick.pickAny();
      this.awaitPick(match);
    } else if (record.state === 'VOTING') {
      while (vote && !vote.isComplete) vote.castAny();
      this.afterVote(match);
    } else if (record.state === 'CONFIGURING') this.enter(match, 'READY');
    else if (record.state === 'READY') this.enter(match, 'ONGOING');
    else if (record.state === 'ONGOING' && match.mode.hasManualResult) {
      this.enter(match, 'MANUAL_RESULT');
    } else if (record.state === 'MANUAL_RESULT' && !record.manualResult?.agrees.length) {
      const round = roundOf(match.scores).factions;
      const rounds = Array(roundsToWin(match.mode.bestOf ?? 1)).fill(round);
      this.proposeResult(id, record.teams.faction2.leader, rounds);
    } else this.finish(id);
    return match.record.state;
  }

  private play(match: Running): void {
    this.enter(match, statesOfPlay(match.mode)[0] as State);
  }

  private enter(match: Running, state: State): void {
    const {id, teams} = match.record;
    const {configure, connect, play, voteTurn} = match.pace;
    const advanceAfter = (ms: number) =>
      this.world.after(ms, () => {
        if (match.record.state === state) this.advance(id);
      });
    if (state === 'SUBSTITUTION') {
      this.change(match, {state, substitution: {endTime: this.time(match.pace.substitution)}});
      advanceAfter(match.pace.substitution);
    } else if (state === 'CAPTAIN_PICK') {
      match.captainPick = new CaptainPick(teams);
      this.awaitPick(match);
    } else if (state === 'VOTING') {
      const voters = {faction1: [teams.faction1.leader], faction2: [teams.faction2.leader]};
      match.vote = new Vote(id, voters, voteTurn, this.world, match.mode.bestOf);
      this.change(match, match.record.voting ? {state, voting: null} : {state});
      this.awaitVote(match);
    } else if (state === 'CONFIGURING') {
      this.change(match, {state, voting: match.vote?.result});
      advanceAfter(configure);
    } else if (state === 'READY') {
      const clientCustom = {
        server: {ip: '192.0.2.14', port: 27015},
        lobbyName: teams.faction1.name,
      };
      const configuredAt = this.time();
      this.change(match, {state, clientCustom, configuredAt, timeToConnect: 300});
      advanceAfter(connect);
    } else if (state === 'ONGOING') {
      this.change(match, {state, startedAt: this.time()});
      advanceAfter(play);
    } else if (state === 'MANUAL_RESULT') this.awaitResult(match, NO_PROPOSAL);
  }

  private awaitPick(match: Running): void {
    const {captainPick, pace, record, mode} = match;
    if (!captainPick) return;
    this.change(match, {
      state: 'CAPTAIN_PICK',
      teams: record.teams,
      captainPick: {...captainPick.record, turnEndTime: this.time(pace.voteTurn)},
    });
    if (captainPick.isComplete) {
      this.enter(match, statesOfPlay(mode)[1] as State);
      return;
    }
    const turn = this.isHuman(match, captainPick.captain) ? pace.voteTurn : pace.vote;
    this.unlessChanged(match, turn, () => {
      captainPick.pickAny();
      this.awaitPick(match);
    });
  }

  /** Whoever lets their time pass has agreed, or leaves the report to the other side. */
  private awaitResult(match: Running, manualResult: ManualResult): void {
    const {record, pace} = match;
    this.change(match, {state: 'MANUAL_RESULT', manualResult});
    const isUpToHuman = SIDES.some(
      side => !manualResult.agrees.includes(side) && this.isHuman(match, record.teams[side].leader),
    );
    const turn = isUpToHuman ? pace.reportTurn : pace.report;
    this.unlessChanged(match, turn, () => this.advance(record.id));
  }

  private unlessChanged({record}: Running, ms: number, happen: () => void): void {
    const {version} = record;
    this.world.after(ms, () => {
      if (record.version === version) happen();
    });
  }

  private runningIn(id: string, ...states: State[]): Running {
    const match = this.running(id);
    if (!states.includes(match.record.state))
      throw new Refusal(409, 'late', 'The match has moved on');
    return match;
  }

  private sideOfCaptain({record}: Running, playerId: string): Side {
    const side = SIDES.find(key => record.teams[key].leader === playerId);
    if (!side) throw new Refusal(403, 'not_captain', 'Only for captains');
    return side;
  }

  private isHuman({humans}: Running, playerId: string): boolean {
    return humans.some(({id}) => id === playerId);
  }

  private awaitVote(match: Running): void {
    const {vote, pace} = match;
    if (!vote) return;
    const {round} = vote.record.conditions;
    const isHuman = this.isHuman(match, vote.captain);
    this.world.after(isHuman ? pace.voteTurn : pace.vote, () => {
      const isOpen = match.record.state === 'VOTING' && match.vote === vote;
      if (!isOpen || vote.record.conditions.round !== round) return;
      vote.castAny();
      this.afterVote(match);
    });
  }

  private afterVote(match: Running): void {
    const {vote, record} = match;
    if (!vote) return;
    this.world.push(`democracy-${record.id}`, 'voting_update', {entity: vote.record});
    if (vote.isComplete) this.enter(match, 'CONFIGURING');
    else this.awaitVote(match);
  }

  /** Tells the players and the match room what has changed. */
  private change(match: Running, changes: Partial<MatchRecord>): void {
    const {record} = match;
    const entity = {id: record.id, version: record.version + 1, ...changes};
    Object.assign(record, entity);
    const event = Object.keys(changes).join() === 'state' ? 'match_state_update' : 'match_update';
    this.pushToPlayers(match, 'match_status_update', this.userMatch(match));
    this.world.push(`room_${record.id}`, event, {entity});
  }

  private pushToPlayers(match: Running, event: string, entity: unknown): void {
    for (const id of this.hearersOf(match)) this.world.pushToPlayer(id, event, {entity});
  }

  private playersOf({record: {teams}}: Running): string[] {
    return Object.values(teams).flatMap(({roster}) => roster.map(({id}) => id));
  }

  private isIn(match: Running, playerId: string): boolean {
    return this.playersOf(match).includes(playerId);
  }

  /** Whoever only fills up a match isn't bound to it: somebody may sign in as them meanwhile. */
  private isCurrent(match: Running, playerId: string): boolean {
    const {state} = match.record;
    const isUnderWay = state !== 'SCHEDULED' && !OVER.includes(state);
    return isUnderWay && this.hearersOf(match).includes(playerId);
  }

  private hearersOf({humans, told = []}: Running): string[] {
    return [...new Set([...humans.map(({id}) => id), ...told])];
  }

  private checkInOf({accepted, checkInEnd, mode}: Running) {
    return {
      totalCheckedIn: accepted.size,
      totalPlayers: mode.factions * mode.teamSize,
      endTime: checkInEnd,
    };
  }

  /** The short form for lists of a player's matches. */
  private userMatch({record, mode}: Running) {
    const {id, state, status, game, gameModeType, createdAt, schedule, teams} = record;
    const short = ({name, roster}: Team) => ({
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
      teams: Object.fromEntries(Object.entries(teams).map(([key, team]) => [key, short(team)])),
      gameModeLabel: {en: mode.modeName},
    };
  }

  private time(inMs = 0): string {
    return new Date(this.world.now() + inMs).toISOString();
  }
}

function makeTeam(matchId: string, number: number, players: Player[], game: string): Team {
  const [leader] = players;
  return {
    id: `${matchId}-${number}`,
    name: `team_${leader?.nickname}`,
    avatar: leader?.avatar,
    type: 'mix',
    leader: leader?.id ?? '',
    roster: players.map(player => rosterEntry(player, game)),
  };
}

function rosterEntry({id, nickname, avatar, games}: Player, game: string) {
  return {id, nickname, avatar, gameSkillLevel: games[game]?.skill_level ?? 1};
}
