/*
 * Fetches products and memberships from the monetization service and turns the responses into
 * records keyed by id. The three request functions unwrap `payload` and hand it to
 * `normalizeMemberships` or `normalizeProducts`, where a null or missing payload yields empty
 * records. Their results share the `entities` shape from which the product slices take their
 * records.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {
  getActiveUserMembershipSummaries,
  getProductsByEntity,
  monetization,
} from '#/missions/data/monetization/api';
import type {Organizer, Product, ProductMembership} from './types';

/**
 * One subscription of one user as the server returns it, with user, product and organizer fields
 * side by side in a flat object. `productActive` becomes `active` in the product record.
 */
interface MembershipSummary
  extends Omit<Product, 'active' | 'entityId'>,
    Omit<Organizer, 'productIds'> {
  userId: string;
  productActive?: boolean;
  membershipType?: string;
}

interface ProductDetails
  extends Pick<Product, 'emojis' | 'productName' | 'productNickname' | 'active'> {
  productNumber: {productId: string};
  badges?: string[];
  entityDetails: {
    entityId: {id: string; type?: string};
    entityAvatar?: string;
    entityName?: string;
  };
}

export interface ProductCatalog {
  products: Record<string, Product>;
  organizers: Record<string, Organizer>;
}

export interface Memberships extends ProductCatalog {
  productMemberships: Record<string, ProductMembership>;
  userProductMemberships: Record<string, string[]>;
}

/** Converts the product subscriptions of users into records for several slices. */
export function normalizeMemberships(summaries?: MembershipSummary[] | null): Memberships {
  const products = new Map<string, Product>();
  const memberships = new Map<string, ProductMembership>();
  const organizers = new Map<string, Organizer>();
  const productIdsByUser = new Map<string, string[]>();
  for (const summary of summaries ?? []) {
    const {userId, productId, entityId, entityAvatar, entityName, entityType} = summary;
    const {emojis, productName, productNickname, badge, productActive: active} = summary;
    // The organizer's list grows with each of its summaries: if o1 has p1 and then p2, the list is
    // first ['p1'] and then ['p1', 'p2']. The other organizer fields come from the latest summary.
    const productIds = [...(organizers.get(entityId)?.productIds ?? []), productId];
    organizers.set(entityId, {entityId, entityAvatar, entityName, entityType, productIds});
    products.set(productId, {
      productId,
      entityId,
      emojis,
      productName,
      productNickname,
      badge,
      active,
    });
    // Memberships are keyed by product id alone. Which user a product belongs to is recorded only
    // in `productIdsByUser`.
    memberships.set(productId, {productId, entityId, membershipType: summary.membershipType});
    productIdsByUser.set(userId, [...(productIdsByUser.get(userId) ?? []), productId]);
  }
  return {
    products: Object.fromEntries(products),
    organizers: Object.fromEntries(organizers),
    productMemberships: Object.fromEntries(memberships),
    userProductMemberships: Object.fromEntries(productIdsByUser),
  };
}

/**
 * Flattens the nested ids of a product response. Only the first badge is kept, and missing emojis
 * become an empty list.
 */
function toProduct({
  productNumber,
  entityDetails,
  badges,
  emojis,
  ...details
}: ProductDetails): Product {
  const {productName, productNickname, active} = details;
  return {
    productId: productNumber.productId,
    entityId: entityDetails.entityId.id,
    emojis: emojis ?? [],
    badge: badges?.[0],
    productName,
    productNickname,
    active,
  };
}

/** Converts an organizer's products to records. The organizer is read from the first product. */
export function normalizeProducts(response?: ProductDetails[] | null): ProductCatalog {
  // Drops entries that are null or lack a product number or an entity id, because the code below
  // reads the nested ids without further checks.
  const productDetails = (response ?? []).filter(
    product => product?.productNumber && product.entityDetails?.entityId,
  );
  const products = Object.fromEntries(
    productDetails.map(toProduct).map(product => [product.productId, product]),
  );
  // Without a usable entry there is no organizer to read, and `products` is empty too.
  if (!productDetails[0]) return {products, organizers: {}};
  const {
    entityId: {id, type},
    entityAvatar,
    entityName,
  } = productDetails[0].entityDetails;
  const productIds = productDetails.map(({productNumber}) => productNumber.productId);
  return {
    products,
    organizers: {[id]: {entityId: id, entityType: type, entityAvatar, entityName, productIds}},
  };
}

export async function getProductMemberships(userId: string): Promise<{entities: Memberships}> {
  const {data} = await getActiveUserMembershipSummaries<{payload?: MembershipSummary[] | null}>({
    userId,
  });
  return {entities: normalizeMemberships(data.payload)};
}

export type Products = {entities: ProductCatalog; result: string};

/**
 * `result` repeats the requested entity id, whereas `getProduct` puts the product id there.
 */
export async function getProducts(entityId: string, entityType: string): Promise<Products> {
  const {data} = await getProductsByEntity<{payload?: ProductDetails[] | null}>(
    entityType,
    entityId,
  );
  return {entities: normalizeProducts(data.payload), result: entityId};
}

export async function getProduct(productId: string): Promise<Products> {
  const {data} = await monetization.get<{payload: ProductDetails}>(
    `/v1/products/${encodePathSegment(productId)}`,
  );
  // The product is wrapped in a list to share the normalisation, so the organizer record in this
  // result lists just this one product. A null payload is filtered out there and gives empty
  // records.
  return {entities: normalizeProducts([data.payload]), result: productId};
}
