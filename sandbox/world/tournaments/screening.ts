import {Refusal} from '../../http';
import {spaceIdOf} from '../organizers';
import {makeId} from '../story';
import type {World} from '../world';
import type {Tournament} from './tournament';

type StepStatus = 'incomplete' | 'unverified' | 'complete';

interface Progress {
  completed: boolean;
  steps: Map<string, StepStatus>;
}

const PLATFORM = 'steam';

/** The steps that every player of a tournament goes through, one of each kind. */
export class Screening {
  readonly id: string;
  readonly spaceId: string;
  private readonly progress = new Map<string, Progress>();

  constructor(
    private readonly world: World,
    private readonly tournament: Tournament,
  ) {
    this.id = makeId(23, tournament.number);
    this.spaceId = spaceIdOf(tournament.seed.organizerId);
  }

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

  hasPassed(playerId: string): boolean {
    return this.progress.get(playerId)?.completed ?? false;
  }

  progressOf(playerId: string) {
    const {completed, steps} = this.get(playerId);
    return {
      screening_id: this.id,
      user_id: playerId,
      completed,
      steps: [...steps].map(([id, status]) => ({id, status, completed: status === 'complete'})),
    };
  }

  begin(playerId: string): void {
    if (this.progress.has(playerId)) return;
    const steps = new Map<string, StepStatus>(this.record.steps.map(({id}) => [id, 'incomplete']));
    // An account that was linked before counts once a refresh has looked at it.
    if (this.isLinked(playerId)) steps.set('platform', 'unverified');
    this.progress.set(playerId, {completed: false, steps});
  }

  refresh(playerId: string): void {
    if (this.progress.has(playerId) && this.isLinked(playerId))
      this.completeStep(playerId, 'platform');
  }

  completeStep(playerId: string, stepId: string): void {
    const {steps} = this.get(playerId);
    if (!steps.has(stepId)) throw new Refusal(404, 'step_not_found', 'No such step');
    if (stepId === 'platform' && !this.isLinked(playerId))
      throw new Refusal(400, 'step_not_met', 'Link the account first');
    steps.set(stepId, 'complete');
    this.tell(playerId);
  }

  /** The player has let the organizer's app in, on a page of the web site. */
  authorize(playerId: string): void {
    if (this.progress.has(playerId)) this.completeStep(playerId, 'app');
  }

  complete(playerId: string): void {
    const progress = this.get(playerId);
    if (
      this.record.steps.some(({id, optional}) => !optional && progress.steps.get(id) !== 'complete')
    ) {
      throw new Refusal(400, 'steps_open', 'Some steps are not done');
    }
    progress.completed = true;
    this.tell(playerId);
    const entry = this.tournament.entries.of(playerId);
    if (entry) this.tournament.entries.change(entry);
  }

  /** Whoever leaves the tournament has agreed to nothing. */
  revoke(playerId: string): void {
    this.progress.delete(playerId);
  }

  private isLinked(playerId: string): boolean {
    return PLATFORM in this.world.player(playerId).platforms;
  }

  private get(playerId: string): Progress {
    const progress = this.progress.get(playerId);
    if (!progress) throw new Refusal(404, 'progress_not_found', 'Not begun');
    return progress;
  }

  private tell(playerId: string): void {
    this.world.pushToPlayer(playerId, 'user_screening_progress_updated', this.progressOf(playerId));
  }
}
