import axios from 'axios';
import {getSetting} from '#/core/config/settings';
import {getHttpStatus} from '#/core/rest/errors';
import {clientTimeNow} from '#/core/time/clock';
import type {Any} from '../schema/generated/tracking_v1';
import {packEvent, type TrackingEnvelope, writeBatch, writeEvent} from '../schema/messages';
import {type AppContext, NewTrackingSessionEvent} from './NewTrackingSessionEvent';
import {
  anonymousUserId,
  createSession,
  createTrackingId,
  isSessionExpired,
  readSession,
  storeSession,
  type TrackingSession,
} from './session';

/** How many events wait at most: some 200 kB. Beyond it the oldest are dropped. */
export const QUEUE_LIMIT = 1000;
/** How a service answers that is too busy, or its gateway while it is down. */
const TEMPORARY_ERROR_STATUSES = [408, 429, 502, 503, 504];
const messageLimit = 10;
const messageQueueInterval = 5000;

const requestConfig = {headers: {'Content-Type': 'application/octet-stream'}, timeout: 15_000};

const postBinary = (path: string, body: Uint8Array) =>
  axios.post(getSetting('APP_ANALYTICS_URI') + path, body.buffer, requestConfig);

const createTimestamp = () => ({seconds: Math.floor(clientTimeNow() / 1000), nanos: 0});
const noop = () => undefined;

/** What a service can't read it would refuse for ever, and the events behind it would never leave. */
function rethrowTemporaryError(error: unknown): void {
  const status = getHttpStatus(error);
  if (!status || TEMPORARY_ERROR_STATUSES.includes(status)) throw error;
}

/** News of a session that the service hasn't received yet. */
interface Announcement {
  sessionId: string;
  message: Any;
}

/**
 * Delivers what players do to the platform's tracking service. Callers never wait for it and never
 * hear of its failures; without the setting APP_ANALYTICS_URI it does nothing.
 *
 * Events leave in batches, one batch at a time and in order, and wait while the phone is offline. A
 * batch that fails is lost, for the service may have it all the same. The news of a session is sent
 * until it arrives or is refused, and no event overtakes it.
 */
export class EventTracker {
  private appType = '';
  private appCtx: AppContext | undefined;
  private userId = anonymousUserId;
  /** There from `initPromise` on. */
  private session!: TrackingSession;
  private readonly announcements: Announcement[] = [];
  private readonly messageQueue: Any[] = [];
  private timer: ReturnType<typeof setInterval> | undefined;
  private isOnline = true;
  private isAnnouncing = false;
  private isSending = false;
  private resolveInit: (start: Promise<void>) => void = noop;
  private readonly initPromise = new Promise<void>(resolve => {
    this.resolveInit = resolve;
  });

  /** Fails when the tracker stays off. */
  init(appType: string, appCtx?: AppContext): Promise<void> {
    this.appType = appType;
    this.appCtx = appCtx;
    this.resolveInit(this.resumeSession());
    return this.initPromise;
  }

  /** Events wait for the next batch; one that is not `batched` is sent at once. */
  track(event: TrackingEnvelope, batched = true): void {
    this.runWhenReady(async () => {
      if (isSessionExpired(this.session)) this.startSession().catch(noop);
      const message = packEvent(event, this.createHeader());
      if (!batched) return this.send([message]);
      if (this.messageQueue.length === QUEUE_LIMIT) this.messageQueue.shift();
      this.messageQueue.push(message);
      this.timer ??= setInterval(this.flush, messageQueueInterval);
    });
  }

  /** Tells the service once in a session who the player is. */
  identify(userId: string): void {
    this.runWhenReady(async () => {
      const {id, identified} = this.session;
      const isAlreadyIdentified = identified || isSessionExpired(this.session);
      this.userId = userId;
      this.changeSession(id, {userId});
      if (isAlreadyIdentified) return;
      const event = NewTrackingSessionEvent(this.appType, this.appCtx);
      await postBinary('/v1/identify', writeEvent(event, this.createHeader()));
      this.changeSession(id, {identified: true});
    });
  }

  /** Forgets the player. What was tracked before stays theirs. */
  reset(): void {
    this.runWhenReady(async () => {
      if (this.userId === anonymousUserId) return;
      this.userId = anonymousUserId;
      await this.startSession();
    });
  }

  setIsOnline(isOnline: boolean): void {
    this.isOnline = isOnline;
  }

  /** Steps run in the order in which they were asked for, also those from before `init`. */
  private runWhenReady(step: () => Promise<void>): void {
    if (getSetting('APP_ANALYTICS_URI')) this.initPromise.then(step).catch(noop);
  }

  /** Takes up the session of the last start, or begins the first one. */
  private async resumeSession(): Promise<void> {
    if (!getSetting('APP_ANALYTICS_URI')) throw new Error('There is no tracking service');
    const storedSession = await readSession();
    if (!storedSession) return this.startSession();
    this.session = storedSession;
    this.userId = storedSession.userId;
    if (storedSession.unannounced) this.announceSession();
  }

  private startSession(): Promise<void> {
    this.session = {...createSession(this.userId), unannounced: true};
    this.announceSession();
    return storeSession(this.session);
  }

  /** A change that comes late, for a session that is over, is dropped. */
  private changeSession(id: string, change: Partial<TrackingSession>): void {
    if (id !== this.session.id) return;
    this.session = {...this.session, ...change};
    storeSession(this.session).catch(noop);
  }

  private createHeader() {
    return {
      event_id: createTrackingId(),
      event_timestamp: createTimestamp(),
      tracking_session_id: this.session.id,
      user_id: this.userId,
    };
  }

  private async send(events: Any[]): Promise<void> {
    const {id} = this.session;
    await postBinary('/v3/events', writeBatch({timestamp: createTimestamp(), events}));
    this.changeSession(id, {lastActive: clientTimeNow()});
  }

  private announceSession(): void {
    const event = NewTrackingSessionEvent(this.appType, this.appCtx);
    const message = packEvent(event, this.createHeader());
    this.announcements.push({sessionId: this.session.id, message});
    void this.sendAnnouncements();
  }

  private async sendAnnouncements(): Promise<void> {
    if (this.isAnnouncing) return;
    this.isAnnouncing = true;
    try {
      for (
        let nextAnnouncement = this.announcements[0];
        nextAnnouncement;
        nextAnnouncement = this.announcements[0]
      ) {
        await this.send([nextAnnouncement.message]).catch(rethrowTemporaryError);
        this.announcements.shift();
        this.changeSession(nextAnnouncement.sessionId, {unannounced: undefined});
      }
    } catch {
      // The next flush tries again.
    }
    this.isAnnouncing = false;
  }

  private async sendBatch(): Promise<void> {
    this.isSending = true;
    await this.send(this.messageQueue.splice(0, messageLimit)).catch(noop);
    this.isSending = false;
  }

  private readonly flush = (): void => {
    if (!this.isOnline) return;
    if (this.announcements.length > 0) void this.sendAnnouncements();
    else if (!this.isSending) void this.sendBatch();
    if (this.messageQueue.length > 0) return;
    clearInterval(this.timer);
    this.timer = undefined;
  };
}

/** The one tracker of the app. */
export const Analytics = new EventTracker();
