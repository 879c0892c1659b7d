import {randomBytes} from 'node:crypto';
import {HttpError} from '../http';

interface Grant {
  playerId: string;
  expiresAt: number;
}

const CODE_LIFETIME_MS = 60_000;
const createSecret = () => randomBytes(24).toString('base64url');

/** Access and refresh tokens of signed-in players. Each refresh token works only once. */
export class Logins {
  /** The lifetime of new access tokens in seconds. */
  accessTokenLifetime = 3600;
  private readonly codes = new Map<string, Grant>();
  private readonly refreshTokens = new Map<string, string>();
  private readonly accessTokens = new Map<string, Grant>();

  createCode(playerId: string): string {
    const code = createSecret();
    this.codes.set(code, {playerId, expiresAt: Date.now() + CODE_LIFETIME_MS});
    return code;
  }

  redeemCode(code: string) {
    const grant = this.codes.get(code);
    this.codes.delete(code);
    if (!grant || grant.expiresAt < Date.now()) throw new HttpError(400, 'invalid_grant');
    return this.issueTokens(grant.playerId);
  }

  redeemRefreshToken(refreshToken: string) {
    const playerId = this.refreshTokens.get(refreshToken);
    this.refreshTokens.delete(refreshToken);
    if (!playerId) throw new HttpError(400, 'invalid_grant');
    return this.issueTokens(playerId);
  }

  issueTokens(playerId: string) {
    const access_token = createSecret();
    const refresh_token = createSecret();
    const expires_in = this.accessTokenLifetime;
    this.accessTokens.set(access_token, {playerId, expiresAt: Date.now() + expires_in * 1000});
    this.refreshTokens.set(refresh_token, playerId);
    return {access_token, refresh_token, expires_in, token_type: 'bearer'};
  }

  /** Returns the ID of the player whose valid access token is in the `Authorization` header. */
  findPlayerId(authorization: string | undefined): string | undefined {
    const [, token = ''] = /^Bearer (.+)$/.exec(authorization ?? '') ?? [];
    const grant = this.accessTokens.get(token);
    return grant && grant.expiresAt > Date.now() ? grant.playerId : undefined;
  }

  isSignedIn(playerId: string): boolean {
    return [...this.refreshTokens.values()].includes(playerId);
  }

  /** Invalidates all access tokens. Refresh tokens remain valid. */
  expireAccessTokens(): void {
    this.accessTokens.clear();
  }

  /** Signs a player out on all devices, as when they change their password on another device. */
  revokeLogins(playerId: string): void {
    for (const [token, id] of this.refreshTokens) {
      if (id === playerId) this.refreshTokens.delete(token);
    }
    for (const [token, grant] of this.accessTokens) {
      if (grant.playerId === playerId) this.accessTokens.delete(token);
    }
  }
}
