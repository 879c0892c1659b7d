import axios from 'axios';
import {getSetting} from '#/core/config/settings';
import {getHttpStatus} from '#/core/rest/errors';
import {makeDecayer} from '#/core/time/backoff';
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

/** The maximum number of queued events, about 200 kB. Beyond this limit, the oldest are dropped. */
export const QUEUE_LIMIT = 1000;
/** The HTTP statuses of a service that is overloaded or temporarily down. */
const TEMPORARY_ERROR_STATUSES = [408, 429, 502, 503, 504];
const messageLimit = 10;
const messageQueueInterval = 5000;
/**
 * The delay before the first event of a session is sent again. Later events wait in memory until
 * then and would be lost if the app was closed, so the delay must stay short enough.
 */
const getRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 300_000});

const requestConfig = {headers: {'Content-Type': 'application/octet-stream'}, timeout: 15_000};

const postBinary = (path: string, body: Uint8Array) =>
  axios.post(getSetting('APP_ANALYTICS_URI') + path, body.buffer, requestConfig);

const createTimestamp = () => ({seconds: Math.floor(clientTimeNow() / 1000), nanos: 0});
const noop = () => undefined;

/**
 * Rethrows an error only if a retry could succeed. If the service always rejects a session's first
 * event, retrying that event forever would block all later events.
 */
function rethrowTemporaryError(error: unknown): void {
  const status = getHttpStatus(error);
  if (!status || TEMPORARY_ERROR_STATUSES.includes(status)) throw error;
}

/** The first event of a session, stored until the service has received the event. */
interface Announcement {
  sessionId: string;
  message: Any;
}

/**
 * Sends events to the platform's tracking service. Callers don't need to await the tracker or to
 * handle errors. Without the setting `APP_ANALYTICS_URI`, the tracker does nothing.
 *
 * Events are sent in batches, in order and one batch at a time. While the phone is offline, events
 * stay in the queue. A failed batch isn't sent again, because the service might have received it.
 * Only the first event of a session is retried, less and less often, until the service accepts or
 * rejects it. Later events wait until then.
 */
export class EventTracker {
  private appType = '';
  private appCtx: AppContext | undefined;
  private userId = anonymousUserId;
  /** Defined once `initPromise` has resolved. */
  private session!: TrackingSession;
  private readonly announcements: Announcement[] = [];
  private readonly messageQueue: Any[] = [];
  private timer: ReturnType<typeof setInterval> | undefined;
  private isOnline = true;
  private isAnnouncing = false;
  /** Counts failures to send the first event of a session since the last success or reconnect. */
  private failureCount = 0;
  private lastFailureTime = 0;
  private isSending = false;
  private resolveInit: (start: Promise<void>) => void = noop;
  private readonly initPromise = new Promise<void>(resolve => {
    this.resolveInit = resolve;
  });

  /** Starts the tracker. Rejects if `APP_ANALYTICS_URI` is not set. */
  init(appType: string, appCtx?: AppContext): Promise<void> {
    this.appType = appType;
    this.appCtx = appCtx;
    this.resolveInit(this.resumeSession());
    return this.initPromise;
  }

  /** Adds the event to the next batch, or sends it immediately if `batched` is false. */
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

  /** Tells the service who the player is, once per session. */
  identify(userId: string): void {
    this.runWhenReady(async () => {
      const {id, identified} = this.session;
      const isIdentificationNeeded = !identified && !isSessionExpired(this.session);
      this.userId = userId;
      this.changeSession(id, {userId});
      if (!isIdentificationNeeded) return;
      const event = NewTrackingSessionEvent(this.appType, this.appCtx);
      await postBinary('/v1/identify', writeEvent(event, this.createHeader()));
      this.changeSession(id, {identified: true});
    });
  }

  /** Starts an anonymous session after a sign-out. */
  reset(): void {
    this.runWhenReady(async () => {
      if (this.userId === anonymousUserId) return;
      this.userId = anonymousUserId;
      await this.startSession();
    });
  }

  setIsOnline(isOnline: boolean): void {
    this.isOnline = isOnline;
    this.failureCount = 0;
  }

  /** Runs `step` when `init` has finished. Steps start in the order in which they were added. */
  private runWhenReady(step: () => Promise<void>): void {
    if (getSetting('APP_ANALYTICS_URI')) this.initPromise.then(step).catch(noop);
  }

  /** Continues the session that is stored on the phone, or starts a new one. */
  private async resumeSession(): Promise<void> {
    if (!getSetting('APP_ANALYTICS_URI')) throw new Error('APP_ANALYTICS_URI is not set');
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

  /** Updates the session with this ID, unless a newer session has replaced it. */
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
      for (let next = this.announcements[0]; next; next = this.announcements[0]) {
        await this.send([next.message]).catch(rethrowTemporaryError);
        this.failureCount = 0;
        this.announcements.shift();
        this.changeSession(next.sessionId, {unannounced: undefined});
      }
    } catch {
      // A later `flush` tries again.
      this.failureCount += 1;
      this.lastFailureTime = clientTimeNow();
    }
    this.isAnnouncing = false;
  }

  private isRetryDue(): boolean {
    const waitedMs = clientTimeNow() - this.lastFailureTime;
    // If the device's clock was set back, the result is negative and the real duration is unknown.
    return waitedMs < 0 || waitedMs >= getRetryDelay(this.failureCount);
  }

  private async sendBatch(): Promise<void> {
    this.isSending = true;
    await this.send(this.messageQueue.splice(0, messageLimit)).catch(noop);
    this.isSending = false;
  }

  private readonly flush = (): void => {
    if (!this.isOnline) return;
    if (this.announcements.length > 0) {
      if (this.isRetryDue()) void this.sendAnnouncements();
    } else if (!this.isSending) void this.sendBatch();
    if (this.messageQueue.length > 0) return;
    // Pause until the next event. An unsent first event of a session waits for it, too.
    clearInterval(this.timer);
    this.timer = undefined;
  };
}

export const Analytics = new EventTracker();
