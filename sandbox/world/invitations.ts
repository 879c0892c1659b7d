import {Refusal} from '../http';
import type {Player} from './players';
import {HUBS, makeId, type Nickname, playerId, TOURNAMENTS} from './story';
import type {World} from './world';

const WEEK_S = 7 * 24 * 3600;

export interface NewInvitation {
  entity_type: string;
  entity_id: string;
  /** Seconds. */
  max_age?: number;
  /** 0 sets no limit. */
  max_uses?: number;
  overwrite?: boolean;
}

interface Invitation {
  id: string;
  code: string;
  entity: {id: string; type: string; name: string};
  inviter: {id: string; nickname: string};
  expired_at: string;
  uses: number;
  max_uses: number;
}

/** Links that lead into a hub, or into a team of a tournament. */
export class Invitations {
  private readonly all: Invitation[] = [];
  /** What lets a player in, by the invitation's id. */
  private readonly doors = new Map<string, (player: Player) => void>();

  constructor(private readonly world: World) {
    const seed = (
      code: string,
      by: Nickname,
      entity_type: string,
      {id}: {id: string},
      max_age = WEEK_S,
    ) =>
      this.create(
        world.player(playerId(by)),
        {entity_type, entity_id: id, max_age, overwrite: true},
        code,
      );
    seed('inner-circle', 'Mirelle', 'hub', HUBS.innerCircle);
    seed('top-flight', 'Pascal', 'hub', HUBS.topFlight);
    seed('winter-cup', 'PaperTiger', 'championship', TOURNAMENTS.winterCup);
    seed('expired', 'Oona', 'hub', HUBS.pitLane, -60);
  }

  /** By its code or its id. */
  get(key: string): Invitation {
    const invitation = this.all.find(({id, code}) => key === code || key === id);
    if (!invitation) throw new Refusal(404, 'invitations_nf1', 'No such invitation');
    return invitation;
  }

  /** Who asks again gets the link that they have, as long as it holds. */
  create(inviter: Player, fields: NewInvitation, code = `link${this.all.length + 1}`): Invitation {
    const {name, admit} = this.doorOf(inviter, fields);
    const held = this.all.find(
      other =>
        other.inviter.id === inviter.id &&
        other.entity.id === fields.entity_id &&
        this.holds(other),
    );
    const invitation: Invitation = (!fields.overwrite && held) || {
      id: makeId(32, this.all.length + 1),
      code,
      entity: {id: fields.entity_id, type: fields.entity_type, name},
      inviter: {id: inviter.id, nickname: inviter.nickname},
      expired_at: new Date(this.world.now() + (fields.max_age || WEEK_S) * 1000).toISOString(),
      uses: 0,
      max_uses: fields.max_uses ?? 0,
    };
    if (invitation !== held) this.all.push(invitation);
    this.doors.set(invitation.id, admit);
    return invitation;
  }

  accept(code: string, player: Player): Invitation {
    const invitation = this.get(code);
    if (!this.holds(invitation))
      throw new Refusal(400, 'invitations_br1', 'This invitation has expired');
    this.doors.get(invitation.id)?.(player);
    invitation.uses += 1;
    return invitation;
  }

  private holds({expired_at, uses, max_uses}: Invitation): boolean {
    return Date.parse(expired_at) > this.world.now() && (!max_uses || uses < max_uses);
  }

  /** Only who is inside may invite. */
  private doorOf(inviter: Player, {entity_type, entity_id}: NewInvitation) {
    const {hubs, tournaments} = this.world;
    const outsider = new Refusal(403, 'forbidden', 'Join before you invite');
    if (entity_type === 'hub') {
      const hub = hubs.get(entity_id);
      if (!hub.members.has(inviter.id)) throw outsider;
      return {name: hub.name, admit: (player: Player) => hubs.join(hub, player, true)};
    }
    const tournament = tournaments.all().find(({id}) => id === entity_id);
    const entry = tournament?.entries.of(inviter.id);
    if (!tournament || !entry) throw outsider;
    return {
      name: tournament.seed.name,
      admit: (player: Player) => tournaments.joinByInvite(entry.id, player),
    };
  }
}
