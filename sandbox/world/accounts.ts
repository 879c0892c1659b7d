import {Refusal} from '../http';
import type {Player} from './players';
import type {World} from './world';

/** What every verification mail says, so that nobody has to read them. */
const EMAIL_CODE = '123456';
const MAIL_PAUSE_MS = 60_000;

/** What a player may change by saving their profile. */
const EDITABLE = [
  ...['matching_sound', 'timezone', 'firstname', 'lastname', 'address', 'city', 'postal_code'],
  ...['birthdate', 'gender', 'country', 'about', 'socials'],
];

/** What players do to their own accounts. */
export class Accounts {
  private readonly changedPasswords = new Map<string, string>();
  private readonly mailedAt = new Map<string, number>();
  private readonly deleted = new Set<string>();

  constructor(private readonly world: World) {}

  /** Others still find a deleted player in old matches and chats, but nobody signs in as them. */
  isDeleted({id}: Player): boolean {
    return this.deleted.has(id);
  }

  hasPassword(player: Player, password: unknown): boolean {
    const own = this.changedPasswords.get(player.id) ?? this.world.password;
    return !this.isDeleted(player) && password === own;
  }

  isNicknameTaken(nickname: string): boolean {
    return this.isTaken('nickname', nickname);
  }

  update(player: Player, changes: Partial<Player>): void {
    for (const field of EDITABLE) {
      if (field in changes) player[field] = changes[field];
    }
    player.settings = {...player.settings, ...changes.settings};
  }

  changePassword(player: Player, old: string, password: string, repeated: string): void {
    this.requirePassword(player, old);
    if (password !== repeated) throw new Refusal(400, 'password_mismatch', 'The passwords differ');
    this.changedPasswords.set(player.id, password);
  }

  changeEmail(player: Player, password: string, email: string, repeated: string): void {
    this.requirePassword(player, password);
    if (email !== repeated || !/^\S+@\S+\.\S+$/.test(email)) {
      throw new Refusal(400, 'invalid_email', 'This address is not valid');
    }
    if (this.isTaken('email', email))
      throw new Refusal(409, 'email_taken', 'This address is taken');
    player.email = email;
    player.email_verified = false;
    this.mailedAt.delete(player.id);
  }

  sendVerificationMail({id, email}: Player): void {
    if (this.world.now() - (this.mailedAt.get(id) ?? 0) < MAIL_PAUSE_MS) {
      throw new Refusal(400, 'err_br0', 'A mail has been sent already');
    }
    this.mailedAt.set(id, this.world.now());
    const subject = 'Verify your address';
    this.world.mails.push({sentAt: this.world.now(), to: email, subject, code: EMAIL_CODE});
  }

  verifyEmail(player: Player, code: string): void {
    if (code !== EMAIL_CODE) throw new Refusal(400, 'invalid_code', 'This code is not valid');
    player.email_verified = true;
    player.confirmed_at ??= new Date(this.world.now()).toISOString();
  }

  delete(player: Player, password: string): void {
    this.requirePassword(player, password);
    this.deleted.add(player.id);
    this.world.friendships.forget(player);
    this.world.teams.forget(player.id);
    for (const hub of this.world.hubs.of(player.id)) this.world.hubs.leave(hub, player.id);
    this.world.logins.revoke(player.id);
  }

  private requirePassword(player: Player, password: string): void {
    if (!this.hasPassword(player, password)) {
      throw new Refusal(400, 'invalid_password', 'This password is not right');
    }
  }

  private isTaken(field: 'nickname' | 'email', value: string): boolean {
    return [...this.world.players.values()].some(
      player => player[field].toLowerCase() === value.toLowerCase(),
    );
  }
}
