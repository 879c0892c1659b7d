/*
 * Keeps each player's subscriptions in memory and derives the account's membership label and the
 * right to change nickname from them. A player's list is seeded from the account on first read.
 * From then on the stored list decides, and `player.memberships` is rewritten from it. Buying and
 * ending replace the list, while pausing flags an entry in place; in each case the account is
 * updated before the event goes out. Paused entries stay in the list but don't count as held.
 */
import {HttpError} from '../http';
import type {Player} from './players';
import {type NamedEntity, ORGANIZERS} from './story';
import type {World} from './world';

export interface Product {
  productId: string;
  productName: string;
  productNickname: string;
  membershipType: string;
  slots: number;
  owner: NamedEntity & {type: 'platform' | 'organizer'};
}

interface Subscription {
  /**
   * Compared by reference, so it has to be the very object from `PRODUCTS`. A copy with equal
   * fields would not match.
   */
  product: Product;
  paused?: true;
}

export const PRODUCTS = {
  premium: {
    productId: '1',
    productName: 'ZELVAN Premium',
    productNickname: 'premium',
    membershipType: 'premium',
    slots: 5,
    owner: {id: 'zelvan', name: 'ZELVAN', type: 'platform'},
  },
  supporter: {
    productId: '2',
    productName: 'Northwind Supporter',
    productNickname: 'north',
    membershipType: 'plus',
    slots: 1,
    owner: {...ORGANIZERS.northwind, type: 'organizer'},
  },
} satisfies Record<string, Product>;

/**
 * 90 days, which is 7,776,000,000 ms.
 */
const NICKNAME_COOLDOWN_MS = 90 * 24 * 3_600_000;

/** The players' paid subscriptions. Each change updates the player's account and sends an event. */
export class Memberships {
  private readonly subscriptionsByPlayer = new Map<string, Subscription[]>();
  /**
   * The time of each player's last rename in ms. Without an entry, no cooldown applies.
   */
  private readonly renamedAt = new Map<string, number>();

  constructor(private readonly world: World) {}

  has(player: Player, product: Product): boolean {
    return this.getActiveSubscriptions(player).some(
      subscription => subscription.product === product,
    );
  }

  /** Starts a subscription, or resumes a paused one. */
  buy(player: Player, product: Product): void {
    this.setSubscriptions(player, [...this.getOtherSubscriptions(player, product), {product}]);
  }

  /**
   * Ending a product that the player doesn't have leaves the list as it was, but still sends the
   * update event.
   */
  end(player: Player, product: Product): void {
    this.setSubscriptions(player, this.getOtherSubscriptions(player, product));
  }

  pause(player: Player, product: Product): void {
    // Looks only at active subscriptions, so pausing the same one twice ends in a 404 instead of a
    // second event.
    const subscription = this.getActiveSubscriptions(player).find(
      other => other.product === product,
    );
    if (!subscription)
      throw new HttpError(404, 'no_membership', `${player.nickname} has no membership to pause`);
    // Filtering copies the array but not its items, so this changes the stored subscription. It
    // has to come before `updateAccount`, which would otherwise still count the product as active.
    subscription.paused = true;
    this.updateAccount(player);
    this.world.emitToPlayer(player.id, 'user_subscription_paused', {
      entity: this.toRecord(player, subscription),
    });
  }

  rename(player: Player, nickname: string): void {
    // A paused premium subscription doesn't count here. Eligibility is checked first, so a player
    // in cooldown gets a 403 even for an empty or taken nickname.
    if (!this.has(player, PRODUCTS.premium) || !this.getNicknameChange(player).eligible) {
      throw new HttpError(403, 'not_eligible', 'You cannot change your nickname now');
    }
    if (!nickname?.trim())
      throw new HttpError(400, 'invalid_nickname', 'This nickname is not valid');
    if (this.world.accounts.isNicknameTaken(nickname)) {
      throw new HttpError(409, 'nickname_taken', 'This nickname is taken');
    }
    player.nickname = nickname;
    // Starts the cooldown, and is reached only after a successful change, so a rejected nickname
    // costs nothing.
    this.renamedAt.set(player.id, this.world.now());
  }

  allowRename({id}: Player): void {
    this.renamedAt.delete(id);
  }

  getRecords(player: Player) {
    return this.getSubscriptions(player).map(subscription => this.toRecord(player, subscription));
  }

  getSummaries(player: Player) {
    // Separates the owner from the product, so that it appears only as the flat `entity` fields.
    // Unlike `getRecords`, this leaves out paused subscriptions.
    return this.getActiveSubscriptions(player).map(({product: {owner, ...product}}) => ({
      ...product,
      userId: player.id,
      productActive: true,
      emojis: [],
      entityId: owner.id,
      entityType: owner.type,
      entityName: owner.name,
      entityAvatar: this.world.pictures.getCrestUrl(owner),
      ...(owner.type === 'platform' && {nicknameChange: this.getNicknameChange(player)}),
    }));
  }

  toProductRecord({productId, productName, productNickname, owner}: Product) {
    return {
      productNumber: {productId},
      productName,
      productNickname,
      active: true,
      entityDetails: {
        entityId: {id: owner.id, type: owner.type},
        entityName: owner.name,
        entityAvatar: this.world.pictures.getCrestUrl(owner),
      },
    };
  }

  private getSubscriptions(player: Player): Subscription[] {
    // The account's label is read only while no list is stored. The demo player also starts with
    // the supporter product.
    const subscriptions = this.subscriptionsByPlayer.get(player.id) ?? [
      ...(player.memberships.includes('premium') ? [{product: PRODUCTS.premium}] : []),
      ...(player === this.world.demoPlayer ? [{product: PRODUCTS.supporter}] : []),
    ];
    // Stores even an empty list. Otherwise a player whose paused premium turned the label into
    // `free` would lose the paused entry on the next read.
    this.subscriptionsByPlayer.set(player.id, subscriptions);
    return subscriptions;
  }

  private getActiveSubscriptions(player: Player): Subscription[] {
    return this.getSubscriptions(player).filter(({paused}) => !paused);
  }

  private getOtherSubscriptions(player: Player, product: Product): Subscription[] {
    return this.getSubscriptions(player).filter(subscription => subscription.product !== product);
  }

  private setSubscriptions(player: Player, subscriptions: Subscription[]): void {
    // Has to precede `updateAccount` and `getRecords`, because both read the stored list.
    this.subscriptionsByPlayer.set(player.id, subscriptions);
    this.updateAccount(player);
    this.world.emitToPlayer(player.id, 'user_subscriptions_updated', {
      entity: this.getRecords(player),
    });
  }

  private updateAccount(player: Player): void {
    // Replaces the whole array. A player who has only the supporter product is therefore still
    // `free`.
    player.memberships = [this.has(player, PRODUCTS.premium) ? 'premium' : 'free'];
  }

  private toRecord(player: Player, {product, paused}: Subscription) {
    const {entityDetails, ...productSummary} = this.toProductRecord(product);
    const {membershipType, slots, productId} = product;
    // Depends only on product and player, so it stays the same after ending and buying again.
    // Premium for player `abc` gives `1-abc`.
    const subscriptionId = `${productId}-${player.id}`;
    return {
      subscriptionId,
      userId: player.id,
      membershipType,
      slots,
      entityDetails,
      productSummary,
      paused,
    };
  }

  private getNicknameChange({id}: Player) {
    const lastChangeTime = this.renamedAt.get(id);
    if (lastChangeTime === undefined) return {eligible: true};
    const nextChangeTime = lastChangeTime + NICKNAME_COOLDOWN_MS;
    // The exact end of the cooldown already counts as eligible.
    return {
      eligible: this.world.now() >= nextChangeTime,
      lastTimeRedeemed: new Date(lastChangeTime).toISOString(),
      nextAvailableDate: new Date(nextChangeTime).toISOString(),
    };
  }
}
