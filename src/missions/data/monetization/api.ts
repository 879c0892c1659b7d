/*
 * Builds and sends the HTTP requests for memberships, plans, tokens, gifts, payments, promotions
 * and exchanges. IDs that go into a path are encoded first, and other fields travel as the query
 * or the body. Simple reads share the `get` helper, while the two calls that cover several users
 * at once send their requests in sequence and merge the lists. Nothing is stored here: callers
 * such as the request definitions take the payload out of the response.
 */
import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {EntityRef, TierRef, UnknownFields} from './types';

export const monetization = zelvanApi.createEndpoint('/monetization');

/**
 * Makes each named ID a required string, so `WithIds<'productId' | 'userId'>` demands both.
 */
type WithIds<K extends string> = Record<K, string>;
/**
 * The arguments of a request. The IDs become part of its URL, and the other fields part of its
 * query or body.
 */
type WithIdsAndFields<K extends string> = WithIds<K> & UnknownFields;
/**
 * The list is optional, so code that merges bodies has to treat a missing one as empty.
 */
type ListBody = {payload?: UnknownFields[]};

/**
 * Twelve users take three calls, with 5, 5 and 2 IDs.
 */
const TOKEN_USERS_PER_CALL = 5;
/**
 * Applies when the caller gives no `limit`. Passing `{offset: 25}` alone therefore fetches the
 * second page.
 */
const EXCHANGES_PER_PAGE = 25;

/**
 * Fields of `params` that are undefined don't appear in the URL, because axios skips them. Callers
 * can thus pass optional fields without checking them.
 */
const get = <T>(path: string, params?: object) => monetization.get<T>(path, {params});
/**
 * Returns undefined for a missing or empty list, so that the parameter is left out instead of
 * being sent without a value.
 */
const joinList = (list?: readonly string[]) => (list?.length ? list.join(',') : undefined);

/**
 * Sends one request after another, and stops if one fails. Returns the last response, with the
 * items of all responses in its list.
 */
async function requestInSequence<T>(
  [first, ...rest]: [T, ...T[]],
  sendRequest: (item: T) => Promise<{data: ListBody}>,
) {
  // The parameter's tuple type guarantees a first item, so there is a response to return even if
  // the loop doesn't run.
  let response = await sendRequest(first);
  for (const item of rest) {
    // Awaiting inside the loop keeps the requests in order. A rejection leaves the function at
    // once, so later items aren't sent and the lists collected so far are lost.
    const nextResponse = await sendRequest(item);
    // `response` already holds the items of all earlier responses, so appending the newest list
    // keeps the order of the items.
    const payload = [...(response.data.payload ?? []), ...(nextResponse.data.payload ?? [])];
    // Builds a new object, so the responses themselves aren't changed. Fields other than the list
    // come from the newest response.
    response = {...nextResponse, data: {...nextResponse.data, payload}};
  }
  return response;
}

// Memberships

const getMembershipPath = (id: string) => `/v1/memberships/${encodePathSegment(id)}`;

export const getMemberships = (query?: object) => get('/v1/memberships', query);
export const getUserMemberships = ({userId}: WithIds<'userId'>) => get(getMembershipPath(userId));
/**
 * Only `showPaused` goes into the query. It is left out if the caller doesn't set it.
 */
export const getUserMembershipSummaries = <T>(args: {userId: string; showPaused?: boolean}) =>
  get<T>(`${getMembershipPath(args.userId)}/summary`, {showPaused: args.showPaused});
/**
 * Passes on the user ID alone, so `showPaused` is never sent.
 */
export const getActiveUserMembershipSummaries = <T>({userId}: WithIds<'userId'>) =>
  getUserMembershipSummaries<T>({userId});
/**
 * Sends one request per user. If one user's request fails, the whole call rejects, including the
 * summaries that were already loaded.
 */
export const getMultipleUsersMembershipSummaries = (userIds: [string, ...string[]]) =>
  requestInSequence(userIds, userId => getActiveUserMembershipSummaries<ListBody>({userId}));
/**
 * The ID is split off for the path, so it isn't repeated in the body.
 */
export const cancelRenewal = ({subscriptionId, ...body}: WithIdsAndFields<'subscriptionId'>) =>
  monetization.post(`${getMembershipPath(subscriptionId)}/cancelRenewal`, body);
export const pauseMembership = ({subscriptionId, ...body}: WithIdsAndFields<'subscriptionId'>) =>
  monetization.patch(`${getMembershipPath(subscriptionId)}/pause`, body);
export const resumeMembership = ({subscriptionId}: WithIds<'subscriptionId'>) =>
  monetization.patch(`${getMembershipPath(subscriptionId)}/resume`);
/**
 * Names the body's field explicitly, so other fields of the argument aren't sent.
 */
export const setReminder = (args: {subscriptionId: string; remindMeLater: boolean}) =>
  monetization.put(`${getMembershipPath(args.subscriptionId)}/remind`, {
    remindMeLater: args.remindMeLater,
  });
export const redeemCoupon = ({coupon}: WithIds<'coupon'>) =>
  monetization.post(`/v1/memberships/redeem/${encodePathSegment(coupon)}`);
export const markNotificationAsRead = ({id}: WithIds<'id'>) =>
  monetization.put(`/v1/memberships/notification/${encodePathSegment(id)}/displayed`);
export const getPauseHistory = () => get('/v1/membership-paused');

// Plans, products and their benefits

type PlanQuery = {productIds?: string[]} & UnknownFields;

/**
 * The lists are sent as comma-separated strings: `['a', 'b']` becomes 'a,b'. They are taken out of
 * `query` first, so the arrays themselves never reach the URL.
 */
export const getPlans = ({entityIds, productIds, ...query}: {entityIds: string[]} & PlanQuery) =>
  get('/v2/plan', {...query, entityIds: entityIds.join(','), productIds: joinList(productIds)});
/**
 * Goes through `getPlans` with a list of one, so both share the same query format.
 */
export const getPlansByEntity = ({entityId, ...query}: WithIds<'entityId'> & PlanQuery) =>
  getPlans({...query, entityIds: [entityId]});
export const getAllPlans = (query?: UnknownFields) => get('/v2/plans', query);
export const getUpgradePlans = (query?: UnknownFields) => get('/v1/plan/upgrade', query);
export const getProductsByEntity = <T>(entityType: string, entityId: string) =>
  get<T>('/v2/products', {entityType, entityId});
export const getSubscriberCount = (query?: UnknownFields) => get('/v1/products/count', query);
export const getSlotsBenefits = () => get('/v1/benefits/slots');
/**
 * Not retried, because a change whose response got lost may already have been applied. The same
 * holds for the gift changes below.
 */
export const updateNicknameViaBenefit = (body: {nickname: string}) =>
  monetization.put('/v1/benefits/nickname', body, NO_RETRIES);
export const getBadgeProgress = (query: TierRef) => get('/v1/badges', query);

// Tokens

type TokenQuery = {userIds: string[]} & Partial<EntityRef>;

/**
 * Takes no arguments, unlike the paginated variant below, which sends its query to the same path.
 */
export const getMyTokens = () => get('/v1/tokens/me');
export const getMyPaginatedTokens = (query: UnknownFields) => get('/v1/tokens/me', query);
export const getTokens = ({entityType, entityId}: EntityRef) =>
  get(`/v1/tokens/${encodePathSegment(entityType)}/${encodePathSegment(entityId)}`);
/**
 * Without `entityId` and `entityType`, the request isn't limited to one entity.
 */
export const getTokenSummaries = ({userIds, ...query}: TokenQuery) =>
  get<ListBody>('/v1/tokens/summary', {userIds: userIds.join(','), ...query});
/** Requests the summaries of a few users at a time. */
export function getTokenSummariesStaggered({userIds, entityId, entityType}: TokenQuery) {
  // Holds the index at which each batch starts: 0, 5 and 10 for twelve users. The fixed 0
  // satisfies the non-empty tuple that `requestInSequence` needs, so an empty `userIds` still
  // causes one request.
  const batchStarts: [number, ...number[]] = [0];
  // Starts at the second batch, since 0 is already in the list. The strict comparison avoids an
  // empty batch at the end: ten users give only 0 and 5.
  for (let i = TOKEN_USERS_PER_CALL; i < userIds.length; i += TOKEN_USERS_PER_CALL)
    batchStarts.push(i);
  return requestInSequence(batchStarts, start => {
    // `slice` stops at the end of the array, so the last batch may be shorter.
    const batch = userIds.slice(start, start + TOKEN_USERS_PER_CALL);
    return getTokenSummaries({userIds: batch, entityId, entityType});
  });
}
export const getTicketReceivers = (nickname: string) => get('/v1/tokens/users', {nickname});
export const createTicketToken = (body: UnknownFields) =>
  monetization.post('/v1/tokens/create', body);

// Gifts

export const createGiftToken = (body: UnknownFields) => monetization.post('/v1/gifts/create', body);
export const getGiftingUsers = ({
  nickname,
  productId,
  sku,
}: WithIds<'nickname' | 'productId' | 'sku'>) => get('/v1/gifts/users', {nickname, productId, sku});
export const getGiftsByProductId = ({productId}: WithIds<'productId'>) =>
  get(`/v1/gifts/${encodePathSegment(productId)}`);
/**
 * Picks the known fields, so anything else in the argument is dropped instead of being sent.
 */
export const getGiftsFromUser = ({userId, offset, limit, active}: WithIdsAndFields<'userId'>) =>
  get(`/v1/gifts/from/${encodePathSegment(userId)}`, {offset, limit, active});
export const extendGift = ({
  productId,
  userId,
  ...body
}: WithIdsAndFields<'productId' | 'userId'>) =>
  monetization.put(
    `/v1/gifts/extend/${encodePathSegment(productId)}/${encodePathSegment(userId)}`,
    body,
    NO_RETRIES,
  );
/**
 * The `undefined` fills the place of the body, so that `NO_RETRIES` is taken as the options.
 */
export const cancelGift = ({productId, userId}: WithIds<'productId' | 'userId'>) =>
  monetization.put(
    `/v1/gifts/unsubscribe/${encodePathSegment(productId)}/${encodePathSegment(userId)}`,
    undefined,
    NO_RETRIES,
  );
export const cancelRefundGift = ({transactionId}: WithIds<'transactionId'>) =>
  monetization.put(`/v1/gifts/refund/${encodePathSegment(transactionId)}`, undefined, NO_RETRIES);

// Payments and points

export const createPaymentToken = (body: UnknownFields) =>
  monetization.post('/v2/payments/xsolla/create', body);
export const createUpdateToken = (body: UnknownFields) =>
  monetization.put('/v2/payments/xsolla/update', body);
export const createChangePaymentMethodXsollaToken = () =>
  monetization.put('/v2/payments/xsolla/paymentMethod');
export const getPaymentMethodsPerCountry = () => get('/v2/payments/xsolla/preferred');
export const createExtendToken = (body: UnknownFields) =>
  monetization.post('/v1/payments/xsolla/extend', body);
export const createPointsToken = (body: UnknownFields) =>
  monetization.post('/v1/points/xsolla/create', body);
export const transferPoints = (body: UnknownFields) =>
  monetization.post('/v1/points/transfer', body);

// Promotions

const getPromotionPath = (id: string) => `/v2/promotions/${encodePathSegment(id)}`;

/**
 * The default lets callers leave out the argument altogether.
 */
export const getUserPromotions = ({games}: {games?: string[]} = {}) =>
  get('/v1/promotions/user', {games: joinList(games)});
/**
 * The games are sent as `productIds` here, not as `games`. The field comes after the spread, so it
 * overrides a `productIds` in the other fields.
 */
export const getUserPromotionsEligibility = ({
  userId,
  games,
  ...query
}: WithIdsAndFields<'userId'> & {games?: string[]}) =>
  get(`/v1/promotions/user/${encodePathSegment(userId)}/eligibility`, {
    ...query,
    productIds: joinList(games),
  });
/**
 * The ID is sent twice, in the path and in the query.
 */
export const getProductPromotions = ({productId}: WithIds<'productId'>) =>
  get(`/v1/promotions/${encodePathSegment(productId)}`, {productId});
export const bypassUserPromotion = ({promotionId, ...body}: WithIdsAndFields<'promotionId'>) =>
  monetization.patch(`/v1/promotions/${encodePathSegment(promotionId)}/bypass`, body);
export const getAllPromotions = (query?: UnknownFields) => get('/v2/promotions', query);
export const createPromotion = (body: UnknownFields) => monetization.post('/v2/promotions', body);
/**
 * The path names no promotion, so the body has to identify the one to change.
 */
export const updatePromotion = (body: UnknownFields) => monetization.put('/v2/promotions', body);
export const deletePromotion = ({promotionId}: WithIds<'promotionId'>) =>
  monetization.delete(getPromotionPath(promotionId));
export const toggleArchivedPromotion = ({promotionId}: WithIds<'promotionId'>) =>
  monetization.patch(`${getPromotionPath(promotionId)}/archived/toggle`);
export const toggleEnablePromotion = ({
  promotionId,
  productId,
}: WithIds<'promotionId' | 'productId'>) =>
  monetization.patch(
    `${getPromotionPath(promotionId)}/products/${encodePathSegment(productId)}/toggle`,
  );
export const getPromotionScheduledActions = ({promoIds}: {promoIds: string[]}) =>
  get('/v2/promotions/schedule', {promoIds: promoIds.join(',')});
/**
 * Translates the caller's `timestamp` and `value` into the field names of the body. Other fields
 * aren't sent.
 */
export const toggleEnableSchedulePromotion = (args: WithIdsAndFields<'promotionId'>) =>
  monetization.post(`${getPromotionPath(args.promotionId)}/schedule`, {
    scheduleDate: args.timestamp,
    scheduleOperation: args.value,
  });

// Exchanges and affiliates

export const getExchanges = ({
  offset = 0,
  limit = EXCHANGES_PER_PAGE,
  ...query
}: WithIdsAndFields<'type'>) =>
  get(`/v1/exchanges/${encodePathSegment(query.type)}`, {offset, limit, ...query});
/**
 * The defaults are written in the parameter, so an undefined `limit` or `offset` gets one too. The
 * spread can't override them, because both were taken out of `query`.
 */
export const getPurchaseHistory = ({
  limit = EXCHANGES_PER_PAGE,
  offset = 0,
  ...query
}: UnknownFields = {}) => get('/v1/exchanges/history', {limit, offset, ...query});
/**
 * Calls the endpoint directly, because the `get` helper can't pass the `withAuth` option. The
 * request is made without authentication.
 */
export const getAffiliate = ({affiliateCode}: WithIds<'affiliateCode'>) =>
  monetization.get(`/v1/affiliates/${encodePathSegment(affiliateCode)}`, {withAuth: false});
