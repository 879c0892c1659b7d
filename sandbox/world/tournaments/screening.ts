/*
 * Keeps each player's progress through a tournament's screening in memory and sends that player an
 * event when it changes through a completed step or the final completion. `start` must come first,
 * because completing steps and reading the progress record throw a 404 without it. Steps are then
 * completed one by one, directly or through `refresh` and `authorize`. Only `complete` sets the
 * flag that `hasPassed` reads, and it also updates the player's entry, if there is one.
 */
import {HttpError} from '../../http';
import {getSpaceId} from '../organizers';
import {makeId} from '../story';
import type {World} from '../world';
import type {Tournament} from './tournament';

type StepStatus = 'incomplete' | 'unverified' | 'complete';

interface ScreeningProgress {
  completed: boolean;
  steps: Map<string, StepStatus>;
}

const PLATFORM = 'steam';

/** The steps that players must complete before a tournament, such as accepting its rules. */
export class Screening {
  readonly id: string;
  readonly spaceId: string;
  /**
   * A missing key means that the player has not begun, which differs from having begun with all
   * steps incomplete.
   */
  private readonly progressByPlayer = new Map<string, ScreeningProgress>();

  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
  ) {
    this.id = makeId(23, tournament.number);
    this.spaceId = getSpaceId(tournament.seed.organizerId);
  }

  /**
   * Built anew on each access. The step IDs become the keys of every player's progress, and
   * `completeStep` and `isLinked` depend on the one named `platform`, as `authorize` does on
   * `app`.
   */
  get record() {
    const description =
      'Be on time, play on your own account, and **be kind**.\n\nMatches may be streamed.';
    const steps = [
      {
        id: 'conduct',
        text: {title: 'Code of conduct', description, consent: {message: 'I will keep to this'}},
      },
      {id: 'app', app_auth: {title: 'Connect the organizer’s app', space_id: this.spaceId}},
      {
        id: 'platform',
        platform_registration: {title: 'Link your game platform', platform_id: PLATFORM},
      },
      {
        id: 'news',
        optional: true,
        text: {
          title: 'News',
          description: 'We write about once a month.',
          consent: {message: 'Send me news'},
        },
      },
    ];
    return {id: this.id, enabled: true, steps};
  }

  /**
   * Gives false instead of throwing for players who haven't begun, so requirements can be computed
   * for anybody.
   */
  hasPassed(playerId: string): boolean {
    return this.progressByPlayer.get(playerId)?.completed ?? false;
  }

  /**
   * A map keeps its insertion order, so the steps appear in the order of `record`. An unverified
   * step still counts as not completed.
   */
  toProgressRecord(playerId: string) {
    const {completed, steps} = this.requireProgress(playerId);
    return {
      screening_id: this.id,
      user_id: playerId,
      completed,
      steps: [...steps].map(([id, status]) => ({id, status, completed: status === 'complete'})),
    };
  }

  /**
   * Starting again keeps the existing progress, and no event is sent.
   */
  start(playerId: string): void {
    if (this.progressByPlayer.has(playerId)) return;
    const steps = new Map<string, StepStatus>(this.record.steps.map(({id}) => [id, 'incomplete']));
    // A platform account that was linked earlier must first be verified by `refresh`.
    if (this.isLinked(playerId)) steps.set('platform', 'unverified');
    this.progressByPlayer.set(playerId, {completed: false, steps});
  }

  /**
   * Does nothing if the player hasn't begun or the account isn't linked, where `completeStep`
   * would throw.
   */
  refresh(playerId: string): void {
    if (this.progressByPlayer.has(playerId) && this.isLinked(playerId))
      this.completeStep(playerId, 'platform');
  }

  completeStep(playerId: string, stepId: string): void {
    const {steps} = this.requireProgress(playerId);
    if (!steps.has(stepId)) throw new HttpError(404, 'step_not_found', 'No such step');
    if (stepId === 'platform' && !this.isLinked(playerId))
      throw new HttpError(400, 'step_not_met', 'Link the account first');
    // Completing the last step doesn't complete the screening; that takes a call to `complete`.
    // Repeating a finished step is accepted and sends the event again.
    steps.set(stepId, 'complete');
    this.emitProgress(playerId);
  }

  /** Called when the player has connected the organizer's app on the website. */
  authorize(playerId: string): void {
    if (this.progressByPlayer.has(playerId)) this.completeStep(playerId, 'app');
  }

  complete(playerId: string): void {
    const progress = this.requireProgress(playerId);
    // Optional steps may stay open: with `conduct`, `app` and `platform` complete, an incomplete
    // `news` doesn't stop the player.
    if (
      this.record.steps.some(({id, optional}) => !optional && progress.steps.get(id) !== 'complete')
    ) {
      throw new HttpError(400, 'steps_open', 'Some steps are not done');
    }
    // Must be set before the event is sent, because the message is built from this flag.
    progress.completed = true;
    this.emitProgress(playerId);
    const entry = this.tournament.entries.findByPlayer(playerId);
    if (entry) this.tournament.entries.updateEntry(entry);
  }

  /** Called when a player leaves the tournament, so that they start again if they rejoin. */
  removeProgress(playerId: string): void {
    this.progressByPlayer.delete(playerId);
  }

  private isLinked(playerId: string): boolean {
    return PLATFORM in this.world.getPlayer(playerId).platforms;
  }

  private requireProgress(playerId: string): ScreeningProgress {
    const progress = this.progressByPlayer.get(playerId);
    if (!progress) throw new HttpError(404, 'progress_not_found', 'Not begun');
    return progress;
  }

  private emitProgress(playerId: string): void {
    this.world.emitToPlayer(
      playerId,
      'user_screening_progress_updated',
      this.toProgressRecord(playerId),
    );
  }
}
