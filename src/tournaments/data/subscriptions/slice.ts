import type {Draft} from '@reduxjs/toolkit';
import {removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {storeList, storeOne} from '#/core/requests/cases';
import {
  createDomain,
  defaultFailureHandler,
  emptyEntities,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, PendingAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import type {ByChampionship} from '../championship/types';
import {
  championshipJoinedAction,
  championshipLeftAction,
  championshipSubscriptionUpdatedAction,
  unwrapSubscription,
} from './events';
import {holdsUser, ROLE_LISTS} from './lineUp';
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
import type {ByTeam, ByUser, Subscription} from './types';

interface SubscriptionsState extends EntitiesState<Subscription> {
  /** By championship: the user's subscription has changed since it was last asked for. */
  hasChanged: Record<string, boolean>;
}

type State = Draft<SubscriptionsState>;

const inChampionship = (state: State, championshipId: string) =>
  Object.values(state.entities).filter(({championship}) => championship?.id === championshipId);

const ofTeam = (state: State, {championshipId, teamId}: ByTeam) =>
  inChampionship(state, championshipId).filter(({team}) => team?.id === teamId);

/** The service says which subscription a user has, if any: one that was left unheard goes. */
function dropOthersOfUser(state: State, {championshipId, userId}: ByUser, keptId?: string): void {
  for (const subscription of inChampionship(state, championshipId)) {
    if (subscription.id !== keptId && holdsUser(subscription, userId))
      delete state.entities[subscription.id];
  }
}

const storeAnswer = storeOne<Subscription, unknown>('id');
/** The screens tell why a change was refused, so they need the whole failure. */
const CHANGE = {success: storeAnswer, failure: defaultFailureHandler};

/** A slow read must not undo a join, a check-in or a leave that has come in before its answer. */
const isOvertaken = (state: State, {championshipId}: ByUser) =>
  getOwn(state.hasChanged, championshipId);

const OWN_CHANGES = [
  joinChampionship,
  updateSubscription,
  updateSubscriptionV2,
  changeCaptainSubscription,
  checkIn,
  removeSubscription,
  removeSubscriptionMember,
].map(({success}) => success);

const initialState: SubscriptionsState = {...emptyEntities(), hasChanged: {}};

export const championshipSubscriptions = createDomain('championshipSubscriptions', initialState, {
  disableDefaultFailureHandler: true,
})
  .addRequest(getChampionshipSubscriptions, {success: storeList('id')})
  .addRequest(getTeamSubscriptions, {success: storeList('id')})
  .addRequest(getChampionshipSubscriptionsByTeam, {success: storeAnswer})
  .addRequest(getChampionshipSubscriptionsByUser, {
    request: (state, {meta}) => setOwn(state.hasChanged, meta.request.args.championshipId, false),
    success(state, action) {
      const {args} = action.meta.request;
      if (isOvertaken(state, args)) {
        const held = inChampionship(state, args.championshipId).find(one =>
          holdsUser(one, args.userId),
        );
        return setResult(state, action, held?.id ?? null);
      }
      if (action.payload?.id) dropOthersOfUser(state, args, action.payload.id);
      storeAnswer(state, action);
    },
    failure(state, action) {
      if (!isNotFound(action.payload)) return;
      const {args} = action.meta.request;
      if (!isOvertaken(state, args)) dropOthersOfUser(state, args);
      // Whoever asked can tell "has not joined" from "not known".
      defaultFailureHandler(state, action);
    },
  })
  .addRequest(checkIn, {success: storeAnswer})
  .addRequest(joinChampionship, CHANGE)
  .addRequest(updateSubscription, CHANGE)
  .addRequest(updateSubscriptionV2, CHANGE)
  .addRequest(changeCaptainSubscription, CHANGE)
  .addRequest(removeSubscription, {
    success(state, {meta}) {
      for (const {id} of ofTeam(state, meta.request.args)) delete state.entities[id];
    },
  })
  .addRequest(removeSubscriptionMember, {
    success(
      state,
      {
        meta: {
          request: {args},
        },
      },
    ) {
      for (const subscription of ofTeam(state, args)) {
        for (const list of ROLE_LISTS) {
          if (Array.isArray(subscription[list]))
            subscription[list] = removeIds(subscription[list], [args.userId]);
        }
      }
    },
  })
  .addCase(
    [championshipJoinedAction, championshipSubscriptionUpdatedAction],
    (state, {payload}) => {
      const subscription = unwrapSubscription(payload);
      if (subscription?.id) storeEntity(state, subscription.id, subscription);
    },
  )
  .addCase(championshipLeftAction, (state, {payload}) => {
    const id = unwrapSubscription(payload)?.id;
    if (id) delete state.entities[id];
  })
  .addCase<PendingAction<ByChampionship>>(OWN_CHANGES, (state, {meta}) =>
    setOwn(state.hasChanged, meta.request.args.championshipId, true),
  )
  .addCase(
    [championshipJoinedAction, championshipSubscriptionUpdatedAction, championshipLeftAction],
    (state, {payload}) =>
      setOwn(state.hasChanged, unwrapSubscription(payload)?.championship?.id, true),
  );
