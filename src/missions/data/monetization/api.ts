import {NO_RETRIES} from '#/core/rest/client';
import {encodePathSegment as segment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {EntityRef, TierRef, UnknownFields} from './types';

export const monetization = zelvanApi.createEndpoint('/monetization');

type Ids<K extends string> = Record<K, string>;
/** The ids go into the path, the rest to the service as it is. */
type IdsAnd<K extends string> = Ids<K> & UnknownFields;
type ListBody = {payload?: UnknownFields[]};

const TOKEN_USERS_PER_CALL = 5;
const EXCHANGES_PER_PAGE = 25;

const get = <T>(path: string, params?: object) => monetization.get<T>(path, {params});
const joined = (list?: readonly string[]) => (list?.length ? list.join(',') : undefined);

/** Asks one after another. The last answer carries the lists of all; a failure ends it. */
async function inTurn<T>(
  [first, ...rest]: [T, ...T[]],
  ask: (part: T) => Promise<{data: ListBody}>,
) {
  let answer = await ask(first);
  for (const part of rest) {
    const next = await ask(part);
    const payload = [...(answer.data.payload ?? []), ...(next.data.payload ?? [])];
    answer = {...next, data: {...next.data, payload}};
  }
  return answer;
}

// Memberships

const membership = (id: string) => `/v1/memberships/${segment(id)}`;

export const getMemberships = (query?: object) => get('/v1/memberships', query);
export const getUserMemberships = ({userId}: Ids<'userId'>) => get(membership(userId));
export const getUserMembershipSummaries = <T>(args: {userId: string; showPaused?: boolean}) =>
  get<T>(`${membership(args.userId)}/summary`, {showPaused: args.showPaused});
export const getActiveUserMembershipSummaries = <T>({userId}: Ids<'userId'>) =>
  getUserMembershipSummaries<T>({userId});
export const getMultipleUsersMembershipSummaries = (userIds: [string, ...string[]]) =>
  inTurn(userIds, userId => getActiveUserMembershipSummaries<ListBody>({userId}));
export const cancelRenewal = ({subscriptionId, ...body}: IdsAnd<'subscriptionId'>) =>
  monetization.post(`${membership(subscriptionId)}/cancelRenewal`, body);
export const pauseMembership = ({subscriptionId, ...body}: IdsAnd<'subscriptionId'>) =>
  monetization.patch(`${membership(subscriptionId)}/pause`, body);
export const resumeMembership = ({subscriptionId}: Ids<'subscriptionId'>) =>
  monetization.patch(`${membership(subscriptionId)}/resume`);
export const setReminder = (args: {subscriptionId: string; remindMeLater: boolean}) =>
  monetization.put(`${membership(args.subscriptionId)}/remind`, {
    remindMeLater: args.remindMeLater,
  });
export const redeemCoupon = ({coupon}: Ids<'coupon'>) =>
  monetization.post(`/v1/memberships/redeem/${segment(coupon)}`);
export const markNotificationAsRead = ({id}: Ids<'id'>) =>
  monetization.put(`/v1/memberships/notification/${segment(id)}/displayed`);
export const getPauseHistory = () => get('/v1/membership-paused');

// Plans, products and what they give

type PlanQuery = {productIds?: string[]} & UnknownFields;

export const getPlans = ({entityIds, productIds, ...query}: {entityIds: string[]} & PlanQuery) =>
  get('/v2/plan', {...query, entityIds: entityIds.join(','), productIds: joined(productIds)});
export const getPlansByEntity = ({entityId, ...query}: Ids<'entityId'> & PlanQuery) =>
  getPlans({...query, entityIds: [entityId]});
export const getAllPlans = (query?: UnknownFields) => get('/v2/plans', query);
export const getUpgradePlans = (query?: UnknownFields) => get('/v1/plan/upgrade', query);
export const getProductsByEntity = <T>(entityType: string, entityId: string) =>
  get<T>('/v2/products', {entityType, entityId});
export const getSubscriberCount = (query?: UnknownFields) => get('/v1/products/count', query);
export const getSlotsBenefits = () => get('/v1/benefits/slots');
export const updateNicknameViaBenefit = (body: {nickname: string}) =>
  monetization.put('/v1/benefits/nickname', body, NO_RETRIES);
export const getBadgeProgress = (query: TierRef) => get('/v1/badges', query);

// Tokens

type TokenQuery = {userIds: string[]} & Partial<EntityRef>;

export const getMyTokens = () => get('/v1/tokens/me');
export const getMyPaginatedTokens = (query: UnknownFields) => get('/v1/tokens/me', query);
export const getTokens = ({entityType, entityId}: EntityRef) =>
  get(`/v1/tokens/${segment(entityType)}/${segment(entityId)}`);
export const getTokenSummaries = ({userIds, ...query}: TokenQuery) =>
  get<ListBody>('/v1/tokens/summary', {userIds: userIds.join(','), ...query});
export function getTokenSummariesStaggered({userIds, entityId, entityType}: TokenQuery) {
  const starts: [number, ...number[]] = [0];
  for (let i = TOKEN_USERS_PER_CALL; i < userIds.length; i += TOKEN_USERS_PER_CALL) starts.push(i);
  return inTurn(starts, i =>
    getTokenSummaries({userIds: userIds.slice(i, i + TOKEN_USERS_PER_CALL), entityId, entityType}),
  );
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
}: Ids<'nickname' | 'productId' | 'sku'>) => get('/v1/gifts/users', {nickname, productId, sku});
export const getGiftsByProductId = ({productId}: Ids<'productId'>) =>
  get(`/v1/gifts/${segment(productId)}`);
export const getGiftsFromUser = ({userId, offset, limit, active}: IdsAnd<'userId'>) =>
  get(`/v1/gifts/from/${segment(userId)}`, {offset, limit, active});
export const extendGift = ({productId, userId, ...body}: IdsAnd<'productId' | 'userId'>) =>
  monetization.put(`/v1/gifts/extend/${segment(productId)}/${segment(userId)}`, body, NO_RETRIES);
export const cancelGift = ({productId, userId}: Ids<'productId' | 'userId'>) =>
  monetization.put(
    `/v1/gifts/unsubscribe/${segment(productId)}/${segment(userId)}`,
    undefined,
    NO_RETRIES,
  );
export const cancelRefundGift = ({transactionId}: Ids<'transactionId'>) =>
  monetization.put(`/v1/gifts/refund/${segment(transactionId)}`, undefined, NO_RETRIES);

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

const promotion = (id: string) => `/v2/promotions/${segment(id)}`;

export const getUserPromotions = ({games}: {games?: string[]} = {}) =>
  get('/v1/promotions/user', {games: joined(games)});
export const getUserPromotionsEligibility = ({
  userId,
  games,
  ...query
}: IdsAnd<'userId'> & {games?: string[]}) =>
  get(`/v1/promotions/user/${segment(userId)}/eligibility`, {...query, productIds: joined(games)});
export const getProductPromotions = ({productId}: Ids<'productId'>) =>
  get(`/v1/promotions/${segment(productId)}`, {productId});
export const bypassUserPromotion = ({promotionId, ...body}: IdsAnd<'promotionId'>) =>
  monetization.patch(`/v1/promotions/${segment(promotionId)}/bypass`, body);
export const getAllPromotions = (query?: UnknownFields) => get('/v2/promotions', query);
export const createPromotion = (body: UnknownFields) => monetization.post('/v2/promotions', body);
export const updatePromotion = (body: UnknownFields) => monetization.put('/v2/promotions', body);
export const deletePromotion = ({promotionId}: Ids<'promotionId'>) =>
  monetization.delete(promotion(promotionId));
export const toggleArchivedPromotion = ({promotionId}: Ids<'promotionId'>) =>
  monetization.patch(`${promotion(promotionId)}/archived/toggle`);
export const toggleEnablePromotion = ({promotionId, productId}: Ids<'promotionId' | 'productId'>) =>
  monetization.patch(`${promotion(promotionId)}/products/${segment(productId)}/toggle`);
export const getPromotionScheduledActions = ({promoIds}: {promoIds: string[]}) =>
  get('/v2/promotions/schedule', {promoIds: promoIds.join(',')});
export const toggleEnableSchedulePromotion = (args: IdsAnd<'promotionId'>) =>
  monetization.post(`${promotion(args.promotionId)}/schedule`, {
    scheduleDate: args.timestamp,
    scheduleOperation: args.value,
  });

// Exchanges and affiliates

export const getExchanges = ({offset = 0, limit = EXCHANGES_PER_PAGE, ...query}: IdsAnd<'type'>) =>
  get(`/v1/exchanges/${segment(query.type)}`, {offset, limit, ...query});
export const getPurchaseHistory = ({
  limit = EXCHANGES_PER_PAGE,
  offset = 0,
  ...query
}: UnknownFields = {}) => get('/v1/exchanges/history', {limit, offset, ...query});
export const getAffiliate = ({affiliateCode}: Ids<'affiliateCode'>) =>
  monetization.get(`/v1/affiliates/${segment(affiliateCode)}`, {withAuth: false});
