/*
 * Defines two requests that read the player's tokens and a mutation that redeems a coupon, all
 * under one domain name.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import * as api from '../monetization/api';
import type {UnknownFields} from '../monetization/types';
import type {MonetizationToken} from './types';

const DOMAIN = 'monetizationTokens';

/**
 * The slice stores this response by `tokenId`, so the tokens can be read from the state
 * afterwards.
 */
export const getMyTokens = createRequest(
  DOMAIN,
  'getMyTokens',
  extractPayload<void, MonetizationToken[]>(api.getMyTokens),
  {defaultOptions: {staleTime: 0}},
);

/** Read the tokens from the response, because no slice stores them. */
export const getMyPaginatedTokens = createRequest(
  DOMAIN,
  'getMyPaginatedTokens',
  extractPayload<UnknownFields, MonetizationToken[]>(api.getMyPaginatedTokens),
  {defaultOptions: {staleTime: 0}},
);

/**
 * `coupon` is listed as a secret argument, so keep the two names equal when renaming it.
 */
export const redeemCoupon = createMutation(
  DOMAIN,
  'redeemCoupon',
  extractPayload<{coupon: string}, unknown>(api.redeemCoupon),
  {secretArgs: ['coupon']},
);
