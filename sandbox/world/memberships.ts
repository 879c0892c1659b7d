import {Refusal} from '../http';
import type {Player} from './players';
import {type Named, ORGANIZERS} from './story';
import type {World} from './world';

export interface Product {
  productId: string;
  productName: string;
  productNickname: string;
  membershipType: string;
  slots: number;
  owner: Named & {type: 'platform' | 'organizer'};
}

interface Subscription {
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

const NICKNAME_PAUSE_MS = 90 * 24 * 3_600_000;

/** What players have subscribed to. Every change is pushed, and shows in their account. */
export class Memberships {
  private readonly byPlayer = new Map<string, Subscription[]>();
  private readonly renamedAt = new Map<string, number>();

  constructor(private readonly world: World) {}

  has(player: Player, product: Product): boolean {
    return this.activeOf(player).some(held => held.product === product);
  }

  /** Also takes up a paused one again. */
  buy(player: Player, product: Product): void {
    this.replace(player, [...this.allBut(player, product), {product}]);
  }

  end(player: Player, product: Product): void {
    this.replace(player, this.allBut(player, product));
  }

  pause(player: Player, product: Product): void {
    const held = this.activeOf(player).find(other => other.product === product);
    if (!held) throw new Refusal(404, 'no_membership', `${player.nickname} has none to pause`);
    held.paused = true;
    this.showInAccount(player);
    this.world.pushToPlayer(player.id, 'user_subscription_paused', {
      entity: this.record(player, held),
    });
  }

  rename(player: Player, nickname: string): void {
    if (!this.has(player, PRODUCTS.premium) || !this.nicknameChange(player).eligible) {
      throw new Refusal(403, 'not_eligible', 'You cannot change your nickname now');
    }
    if (!nickname?.trim()) throw new Refusal(400, 'invalid_nickname', 'This nickname is not valid');
    if (this.world.accounts.isNicknameTaken(nickname)) {
      throw new Refusal(409, 'nickname_taken', 'This nickname is taken');
    }
    player.nickname = nickname;
    this.renamedAt.set(player.id, this.world.now());
  }

  allowRename({id}: Player): void {
    this.renamedAt.delete(id);
  }

  records(player: Player) {
    return this.of(player).map(held => this.record(player, held));
  }

  summaries(player: Player) {
    return this.activeOf(player).map(({product: {owner, ...product}}) => ({
      ...product,
      userId: player.id,
      productActive: true,
      emojis: [],
      entityId: owner.id,
      entityType: owner.type,
      entityName: owner.name,
      entityAvatar: this.world.pictures.crest(owner),
      ...(owner.type === 'platform' && {nicknameChange: this.nicknameChange(player)}),
    }));
  }

  productRecord({productId, productName, productNickname, owner}: Product) {
    return {
      productNumber: {productId},
      productName,
      productNickname,
      active: true,
      entityDetails: {
        entityId: {id: owner.id, type: owner.type},
        entityName: owner.name,
        entityAvatar: this.world.pictures.crest(owner),
      },
    };
  }

  private of(player: Player): Subscription[] {
    const held = this.byPlayer.get(player.id) ?? [
      ...(player.memberships.includes('premium') ? [{product: PRODUCTS.premium}] : []),
      ...(player === this.world.demoPlayer ? [{product: PRODUCTS.supporter}] : []),
    ];
    this.byPlayer.set(player.id, held);
    return held;
  }

  private activeOf(player: Player): Subscription[] {
    return this.of(player).filter(({paused}) => !paused);
  }

  private allBut(player: Player, product: Product): Subscription[] {
    return this.of(player).filter(held => held.product !== product);
  }

  private replace(player: Player, held: Subscription[]): void {
    this.byPlayer.set(player.id, held);
    this.showInAccount(player);
    this.world.pushToPlayer(player.id, 'user_subscriptions_updated', {
      entity: this.records(player),
    });
  }

  private showInAccount(player: Player): void {
    player.memberships = [this.has(player, PRODUCTS.premium) ? 'premium' : 'free'];
  }

  private record(player: Player, {product, paused}: Subscription) {
    const {entityDetails, ...productSummary} = this.productRecord(product);
    const {membershipType, slots, productId} = product;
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

  private nicknameChange({id}: Player) {
    const last = this.renamedAt.get(id);
    if (last === undefined) return {eligible: true};
    const next = last + NICKNAME_PAUSE_MS;
    return {
      eligible: this.world.now() >= next,
      lastTimeRedeemed: new Date(last).toISOString(),
      nextAvailableDate: new Date(next).toISOString(),
    };
  }
}
