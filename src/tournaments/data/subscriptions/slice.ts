import type {Draft} from '@reduxjs/toolkit';
import {removeIds} from '#/core/lists';
import {getOwn} from '#/core/records';
import {storeList, storeOne} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {WithChampionshipId} from '../championship/types';
import {storeUpdate} from '../partialUpdates';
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

type State = Draft<EntitiesState<Subscription>>;

const findByChampionship = (state: State, championshipId: string) =>
  Object.values(state.entities).filter(({championship}) => championship?.id === championshipId);

const findByTeam = (state: State, {championshipId, teamId}: ChampionshipTeamArgs) =>
  findByChampionship(state, championshipId).filter(({team}) => team?.id === teamId);

/**
 * Removes the user's tournament entries (`subscriptions`) except `keptId`. Users can only have one
 * entry per championship, but the app might have missed the event for leaving the previous one.
 */
function removeOtherUserSubscriptions(
  state: State,
  {championshipId, userId}: ChampionshipUserArgs,
  keptId?: string,
): void {
  for (const subscription of findByChampionship(state, championshipId)) {
    if (subscription.id !== keptId && includesUser(subscription, userId))
      delete state.entities[subscription.id];
  }
}

const storeSubscription = storeOne<Subscription, unknown>('id');

/**
 * Adds the registration from a response to the stored tournament entry (`subscription`). An entry
 * that was stored from an event can lack its registration. Even an outdated response can be used,
 * because an entry's registration never changes.
 */
function storeMissingRegistration(state: State, response: Subscription | null | undefined): void {
  const storedSubscription = getOwn(state.entities, response?.id);
  if (storedSubscription && response?.registration)
    storedSubscription.registration ??= response.registration;
}

const MUTATION_REDUCERS = {
  success(state: State, action: SucceededAction<WithChampionshipId, Subscription>) {
    storeSubscription(state, action);
    storeMissingRegistration(state, action.payload);
    trackUserChange(state, action.meta.request.args.championshipId, action.payload?.id);
  },
  // Store the whole error, because the screens explain why the change was rejected.
  failure: defaultFailureHandler,
};

/**
 * Tracks a change to the user's entry by the IDs of the championship and the entry, because some
 * requests know only the championship's ID.
 */
function trackUserChange(state: State, championshipId?: string, id?: string): void {
  trackChange(state, championshipId);
  trackChange(state, id);
}

/** Tournament entries, which the server calls subscriptions. */
export const championshipSubscriptions = createDomain(
  'championshipSubscriptions',
  createEntitiesState<Subscription>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getChampionshipSubscriptions, {success: storeList('id')})
  .addRequest(getTeamSubscriptions, {success: storeList('id')})
  .addRequest(getChampionshipSubscriptionsByTeam, {success: storeSubscription})
  .addRequest(getChampionshipSubscriptionsByUser, {
    success(state, action) {
      const {args} = action.meta.request;
      if (isResponseOutdated(state, action, args.championshipId)) {
        storeMissingRegistration(state, action.payload);
        const storedSubscription = findByChampionship(state, args.championshipId).find(
          subscription => includesUser(subscription, args.userId),
        );
        return setResult(state, action, storedSubscription?.id ?? null);
      }
      if (action.payload?.id) removeOtherUserSubscriptions(state, args, action.payload.id);
      storeSubscription(state, action);
    },
    failure(state, action) {
      const {args} = action.meta.request;
      if (isNotFound(action.payload) && !isResponseOutdated(state, action, args.championshipId))
        removeOtherUserSubscriptions(state, args);
      // Store the whole error, so that callers can distinguish "not joined" from a failed request.
      defaultFailureHandler(state, action);
    },
  })
  .addRequest(checkIn, {...MUTATION_REDUCERS, failure: undefined})
  .addRequest(joinChampionship, MUTATION_REDUCERS)
  .addRequest(updateSubscription, MUTATION_REDUCERS)
  .addRequest(updateSubscriptionV2, MUTATION_REDUCERS)
  .addRequest(changeCaptainSubscription, MUTATION_REDUCERS)
  .addRequest(removeSubscription, {
    success(state, {meta}) {
      const {args} = meta.request;
      for (const {id} of findByTeam(state, args)) {
        delete state.entities[id];
        trackUserChange(state, args.championshipId, id);
      }
    },
    failure: defaultFailureHandler,
  })
  .addRequest(removeSubscriptionMember, {
    success(state, {meta}) {
      const {args} = meta.request;
      for (const subscription of findByTeam(state, args)) {
        for (const list of ROLE_LISTS) {
          if (Array.isArray(subscription[list]))
            subscription[list] = removeIds(subscription[list], [args.userId]);
        }
        trackUserChange(state, args.championshipId, subscription.id);
      }
    },
    failure: defaultFailureHandler,
  })
  .addCase(
    [championshipJoinedAction, championshipSubscriptionUpdatedAction, championshipLeftAction],
    (state, {type, payload}) => {
      const subscription = unwrapSubscription(payload);
      if (!subscription?.id) return;
      const {id, championship} = subscription;
      if (type === championshipLeftAction.type) delete state.entities[id];
      else if (!storeUpdate(state, id, subscription, SUBSCRIPTION_FIELDS)) return;
      trackUserChange(state, championship?.id, id);
    },
  );
