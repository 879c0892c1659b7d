/*
 * Creates invitations, finds them by code or ID and redeems them. Each one is a plain record in a
 * list, while the function that admits a player sits in a map under the same ID, so both must be
 * written together. The constructor already creates some, which looks up players, hubs and
 * tournaments, so the world must have those ready first.
 */
import {HttpError} from '../http';
import type {Player} from './players';
import {getPlayerId, HUBS, makeId, type Nickname, TOURNAMENTS} from './story';
import type {World} from './world';

const WEEK_S = 7 * 24 * 3600;

export interface InvitationFields {
  entity_type: string;
  entity_id: string;
  /** The lifetime in seconds. Defaults to a week. */
  max_age?: number;
  /** The maximum number of uses. 0 means no limit. */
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

/** Invitation links to hubs and to teams in tournaments. */
export class Invitations {
  /**
   * Entries are only added, because new IDs and default codes come from the list's length and
   * would repeat after a removal.
   */
  private readonly invitations: Invitation[] = [];
  /** Functions that add a player to the hub or team, by invitation ID. */
  private readonly joinCallbacks = new Map<string, (player: Player) => void>();

  constructor(private readonly world: World) {
    const addSeed = (
      code: string,
      inviterName: Nickname,
      entity_type: string,
      {id}: {id: string},
      max_age = WEEK_S,
    ) =>
      this.create(
        world.getPlayer(getPlayerId(inviterName)),
        {entity_type, entity_id: id, max_age, overwrite: true},
        code,
      );
    addSeed('inner-circle', 'Mirelle', 'hub', HUBS.innerCircle);
    addSeed('top-flight', 'Pascal', 'hub', HUBS.topFlight);
    addSeed('winter-cup', 'PaperTiger', 'championship', TOURNAMENTS.winterCup);
    // The negative lifetime puts the expiry a minute before the creation, so this invitation is
    // refused from the start.
    addSeed('expired', 'Oona', 'hub', HUBS.pitLane, -60);
  }

  /** Finds an invitation by its code or ID. */
  get(key: string): Invitation {
    const invitation = this.invitations.find(({id, code}) => key === code || key === id);
    if (!invitation) throw new HttpError(404, 'invitations_nf1', 'No such invitation');
    return invitation;
  }

  /** Creates an invitation. Without `overwrite`, the inviter's valid invitation is reused. */
  create(
    inviter: Player,
    fields: InvitationFields,
    code = `link${this.invitations.length + 1}`,
  ): Invitation {
    const {name, admit} = this.getInvitationTarget(inviter, fields);
    // Reuse depends on inviter, entity and validity only. Asking again with another `max_age` or
    // `max_uses` returns the earlier invitation with its old limits.
    const existingInvitation = this.invitations.find(
      other =>
        !fields.overwrite &&
        other.inviter.id === inviter.id &&
        other.entity.id === fields.entity_id &&
        this.isValid(other),
    );
    // A `max_age` of 0 counts as not given and becomes a week.
    const invitation: Invitation = existingInvitation ?? {
      id: makeId(32, this.invitations.length + 1),
      code,
      entity: {id: fields.entity_id, type: fields.entity_type, name},
      inviter: {id: inviter.id, nickname: inviter.nickname},
      expired_at: new Date(this.world.now() + (fields.max_age || WEEK_S) * 1000).toISOString(),
      uses: 0,
      max_uses: fields.max_uses ?? 0,
    };
    if (!existingInvitation) this.invitations.push(invitation);
    // This also runs for a reused invitation, which from then on admits players to the inviter's
    // present tournament entry.
    this.joinCallbacks.set(invitation.id, admit);
    return invitation;
  }

  accept(code: string, player: Player): Invitation {
    const invitation = this.get(code);
    if (!this.isValid(invitation))
      throw new HttpError(400, 'invitations_br1', 'This invitation has expired');
    this.joinCallbacks.get(invitation.id)?.(player);
    // The use is counted only after the callback, so a join that throws, as for a full hub,
    // doesn't use up the invitation.
    invitation.uses += 1;
    return invitation;
  }

  private isValid({expired_at, uses, max_uses}: Invitation): boolean {
    return Date.parse(expired_at) > this.world.now() && (!max_uses || uses < max_uses);
  }

  /** Returns the name of a hub or tournament, and how to add a player. Only members can invite. */
  private getInvitationTarget(inviter: Player, {entity_type, entity_id}: InvitationFields) {
    const {hubs, tournaments} = this.world;
    const notAMemberError = new HttpError(403, 'forbidden', 'Join before you invite');
    if (entity_type === 'hub') {
      const hub = hubs.get(entity_id);
      if (!hub.members.has(inviter.id)) throw notAMemberError;
      return {name: hub.name, admit: (player: Player) => hubs.join(hub, player, true)};
    }
    // Any type other than `hub` is looked up as a tournament. An unknown tournament gives the same
    // 403 as a missing entry, whereas an unknown hub gives a 404.
    const tournament = tournaments.getAllTournaments().find(({id}) => id === entity_id);
    const entry = tournament?.entries.findByPlayer(inviter.id);
    if (!tournament || !entry) throw notAMemberError;
    return {
      name: tournament.seed.name,
      admit: (player: Player) => tournaments.joinByInvite(entry.id, player),
    };
  }
}
