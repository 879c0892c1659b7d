import type {Draft} from '@reduxjs/toolkit';
import {removeIds} from '#/core/lists';
import {getOwn} from '#/core/records';
import {storeListUnlessOutdated, storeOneUnlessOutdated} from '#/core/requests/caseReducers';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {WithChampionshipId} from '../championship/types';
import {storePushed} from '../partialPush';
import {
  championshipJoinedAction,
  championshipLeftAction,
  championshipSubscriptionUpdatedAction,
  unwrapSubscription,
} from './events';
import {includesUser, ROLE_LISTS} from './lineUp';
import {
  changeCaptainSubscription,
  checkIn,
  getChampionshipSubscriptions,
  getChampionshipSubscriptionsByTeam,
  getChampionshipSubscriptionsByUser,
  getTeamSubscriptions,
  joinChampionship,
  removeSubscription,
  removeSubscriptionMember,
  updateSubscription,
  updateSubscriptionV2,
} from './requests';
import {
  type ChampionshipTeamArgs,
  type ChampionshipUserArgs,
  SUBSCRIPTION_FIELDS,
  type Subscription,
} from './types';

/** A change of the user's subscription is noted under its id, and under its championship's. */
type SubscriptionsState = EntitiesState<Subscription> & ChangeTracking;
type State = Draft<SubscriptionsState>;

const inChampionship = (state: State, championshipId: string) =>
  Object.values(state.entities).filter(({championship}) => championship?.id === championshipId);

const ofTeam = (state: State, {championshipId, teamId}: ChampionshipTeamArgs) =>
  inChampionship(state, championshipId).filter(({team}) => team?.id === teamId);

/** The service says which subscription a user has, if any: one that was left unheard goes. */
function dropOthersOfUser(
  state: State,
  {championshipId, userId}: ChampionshipUserArgs,
  keptId?: string,
): void {
  for (const subscription of inChampionship(state, championshipId)) {
    if (subscription.id !== keptId && includesUser(subscription, userId))
      delete state.entities[subscription.id];
  }
}

/** A slow answer must not undo a join, a change of the team or a leave that has come in before it. */
const ONE = storeOneUnlessOutdated<Subscription, unknown>('id');
const LIST = storeListUnlessOutdated<Subscription, unknown>('id');

/** A push may lack the registration, which an entry keeps: an answer that it has overtaken names it. */
function keepRegistration(state: State, entry: Subscription | null | undefined): void {
  const held = getOwn(state.entities, entry?.id);
  if (held && entry?.registration) held.registration ??= entry.registration;
}

const CHANGE = {
  request: trackRequestStart,
  success(state: State, action: SucceededAction<WithChampionshipId, Subscription>) {
    ONE.success(state, action);
    keepRegistration(state, action.payload);
    noteOwnChange(state, action.meta.request.args.championshipId, action.payload?.id);
  },
  // The screens tell why a change was refused, so they need the whole failure.
  failure: defaultFailureHandler,
};

function noteOwnChange(state: State, championshipId?: string, id?: string): void {
  trackChange(state, championshipId);
  trackChange(state, id);
}

const initialState: SubscriptionsState = {...createEntitiesState(), ...createChangeTracking()};

export const championshipSubscriptions = createDomain('championshipSubscriptions', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(getChampionshipSubscriptions, LIST)
  .addRequest(getTeamSubscriptions, LIST)
  .addRequest(getChampionshipSubscriptionsByTeam, ONE)
  .addRequest(getChampionshipSubscriptionsByUser, {
    request: trackRequestStart,
    success(state, action) {
      const {args} = action.meta.request;
      if (isResponseOutdated(state, action, args.championshipId)) {
        keepRegistration(state, action.payload);
        const held = inChampionship(state, args.championshipId).find(one =>
          includesUser(one, args.userId),
        );
        return setResult(state, action, held?.id ?? null);
      }
      if (action.payload?.id) dropOthersOfUser(state, args, action.payload.id);
      ONE.success(state, action);
    },
    failure(state, action) {
      const {args} = action.meta.request;
      if (isNotFound(action.payload) && !isResponseOutdated(state, action, args.championshipId))
        dropOthersOfUser(state, args);
      // Whoever asked can tell "has not joined" from "not known".
      defaultFailureHandler(state, action);
    },
  })
  .addRequest(checkIn, {...CHANGE, failure: undefined})
  .addRequest(joinChampionship, CHANGE)
  .addRequest(updateSubscription, CHANGE)
  .addRequest(updateSubscriptionV2, CHANGE)
  .addRequest(changeCaptainSubscription, CHANGE)
  .addRequest(removeSubscription, {
    success(state, {meta}) {
      const {args} = meta.request;
      for (const {id} of ofTeam(state, args)) {
        delete state.entities[id];
        noteOwnChange(state, args.championshipId, id);
      }
    },
  })
  .addRequest(removeSubscriptionMember, {
    success(state, {meta}) {
      const {args} = meta.request;
      for (const subscription of ofTeam(state, args)) {
        for (const list of ROLE_LISTS) {
          if (Array.isArray(subscription[list]))
            subscription[list] = removeIds(subscription[list], [args.userId]);
        }
        noteOwnChange(state, args.championshipId, subscription.id);
      }
    },
  })
  .addCase(
    [championshipJoinedAction, championshipSubscriptionUpdatedAction, championshipLeftAction],
    (state, {type, payload}) => {
      const subscription = unwrapSubscription(payload);
      if (!subscription?.id) return;
      const {id, championship} = subscription;
      if (type === championshipLeftAction.type) delete state.entities[id];
      else if (!storePushed(state, id, subscription, SUBSCRIPTION_FIELDS)) return;
      noteOwnChange(state, championship?.id, id);
    },
  );
