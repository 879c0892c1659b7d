/*
 * Defines the requests of the `monetization_next` domain by wrapping the API functions with the
 * types of their arguments and results. The reads take the payload out of the response, and the
 * matching hooks and selectors give components access to the data.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractData, extractPayload} from '#/core/rest/extract';
import type {Membership, MembershipsQuery} from '../memberships/types';
import * as api from './api';
import type {EntityRef, Product, SlotsBenefit, TierRef, UnknownFields} from './types';

/**
 * Matches the state key that the selectors read. It also separates this `getMemberships` from the
 * request of the same name in the `memberships_next` domain.
 */
const DOMAIN = 'monetization_next';

/**
 * The `void` argument type means that the request is made without arguments.
 */
export const getSlotsBenefits = createRequest(
  DOMAIN,
  'getSlotsBenefits',
  extractPayload<void, SlotsBenefit[]>(api.getSlotsBenefits),
);

export const getUserPromotions = createRequest(
  DOMAIN,
  'getUserPromotions',
  extractPayload<{games?: string[]}, UnknownFields[]>(api.getUserPromotions),
);

/** Changes the user's nickname, which is stored in the `session` slice. */
export const updateUserNicknameViaBenefit = createMutation(
  DOMAIN,
  'updateUserNicknameViaBenefit',
  extractData<{nickname: string}, unknown>(api.updateNicknameViaBenefit),
);

export const getBadgeProgress = createRequest(
  DOMAIN,
  'getBadgeProgress',
  extractPayload<TierRef, UnknownFields>(api.getBadgeProgress),
);

/** Unlike the memberships in `data/memberships`, this list isn't updated by events. */
export const getMemberships = createRequest(
  DOMAIN,
  'getMemberships',
  extractPayload<MembershipsQuery, Membership[]>(api.getMemberships),
);

export const getSubscriberCount = createRequest(
  DOMAIN,
  'getSubscriberCount',
  extractPayload<UnknownFields, UnknownFields[]>(api.getSubscriberCount),
);

/**
 * The API function takes two separate strings, while a request carries a single argument object,
 * so the arrow function unpacks it.
 */
export const getProductsByEntity = createRequest(
  DOMAIN,
  'getProductsByEntity',
  extractPayload<EntityRef, Product[]>(({entityType, entityId}) =>
    api.getProductsByEntity(entityType, entityId),
  ),
);
