/*
 * Applies account changes in memory: passwords, emails, verification, editable profile fields and
 * deletion. Profile changes are written to the shared `Player` object, while new passwords, mail
 * times and deletions are kept here by player id. Changing the password or email and deleting the
 * account go through `requirePassword` first, so a wrong password throws before anything is
 * modified. A new email address is unverified until `verifyEmail` gets the right code.
 */
import {HttpError} from '../http';
import type {Player} from './players';
import type {World} from './world';

/** All verification emails contain this code, so that testers don't have to read them. */
const EMAIL_CODE = '123456';
const MAIL_COOLDOWN_MS = 60_000;

const EDITABLE_FIELDS = [
  ...['matching_sound', 'timezone', 'firstname', 'lastname', 'address', 'city', 'postal_code'],
  ...['birthdate', 'gender', 'country', 'about', 'socials'],
];

/** Changes that players make to their own accounts. */
export class Accounts {
  private readonly changedPasswords = new Map<string, string>();
  private readonly lastMailTimes = new Map<string, number>();
  private readonly deletedIds = new Set<string>();

  constructor(private readonly world: World) {}

  /** Deleted players can't sign in, but still appear in old matches and chats. */
  isDeleted({id}: Player): boolean {
    return this.deletedIds.has(id);
  }

  /**
   * Players who haven't changed their password use the world's shared one. For deleted players no
   * password is correct, which also makes a second deletion fail.
   */
  isPasswordCorrect(player: Player, password: unknown): boolean {
    const currentPassword = this.changedPasswords.get(player.id) ?? this.world.password;
    return !this.isDeleted(player) && password === currentPassword;
  }

  isNicknameTaken(nickname: string): boolean {
    return this.isTaken('nickname', nickname);
  }

  update(player: Player, changes: Partial<Player>): void {
    for (const field of EDITABLE_FIELDS) {
      // Tests for the key rather than the value, so that a field can be cleared with an empty
      // string.
      if (field in changes) player[field] = changes[field];
    }
    // Merges one level deep: `{a: 1, b: 2}` changed by `{b: 3}` becomes `{a: 1, b: 3}`. Without
    // new settings the old ones stay.
    player.settings = {...player.settings, ...changes.settings};
  }

  changePassword(
    player: Player,
    oldPassword: string,
    newPassword: string,
    repeatedPassword: string,
  ): void {
    this.requirePassword(player, oldPassword);
    if (newPassword !== repeatedPassword)
      throw new HttpError(400, 'password_mismatch', 'The passwords differ');
    this.changedPasswords.set(player.id, newPassword);
  }

  changeEmail(player: Player, password: string, email: string, repeatedEmail: string): void {
    this.requirePassword(player, password);
    if (email !== repeatedEmail || !/^\S+@\S+\.\S+$/.test(email)) {
      throw new HttpError(400, 'invalid_email', 'This address is not valid');
    }
    if (this.isTaken('email', email))
      throw new HttpError(409, 'email_taken', 'This address is taken');
    player.email = email;
    player.email_verified = false;
    // Ends the cooldown, so that the new address can get its mail at once.
    this.lastMailTimes.delete(player.id);
  }

  sendVerificationMail({id, email}: Player): void {
    // At 59,999 ms after the last mail the request still fails, at 60,000 ms it passes. A player
    // without an earlier mail counts as having got one at time 0.
    if (this.world.now() - (this.lastMailTimes.get(id) ?? 0) < MAIL_COOLDOWN_MS) {
      throw new HttpError(400, 'err_br0', 'A mail has been sent already');
    }
    this.lastMailTimes.set(id, this.world.now());
    const subject = 'Verify your address';
    this.world.mails.push({sentAt: this.world.now(), to: email, subject, code: EMAIL_CODE});
  }

  verifyEmail(player: Player, code: string): void {
    if (code !== EMAIL_CODE) throw new HttpError(400, 'invalid_code', 'This code is not valid');
    player.email_verified = true;
    // Keeps the date of the first confirmation when a later address is verified.
    player.confirmed_at ??= new Date(this.world.now()).toISOString();
  }

  delete(player: Player, password: string): void {
    this.requirePassword(player, password);
    // This marks the id but leaves the player in `world.players`, where `isTaken` still finds the
    // nickname and email.
    this.deletedIds.add(player.id);
    this.world.friendships.removeAllFriendships(player);
    this.world.teams.removeFromAllTeams(player.id);
    for (const hub of this.world.hubs.getJoinedHubs(player.id))
      this.world.hubs.leave(hub, player.id);
    this.world.logins.revokeLogins(player.id);
  }

  private requirePassword(player: Player, password: string): void {
    if (!this.isPasswordCorrect(player, password)) {
      throw new HttpError(400, 'invalid_password', 'This password is not right');
    }
  }

  private isTaken(field: 'nickname' | 'email', value: string): boolean {
    return [...this.world.players.values()].some(
      player => player[field].toLowerCase() === value.toLowerCase(),
    );
  }
}
