import {parseZelvanLink} from '#/core/webSite';
import type {PushedNotification} from '#/platform/pushNotifications';

/** The data fields that the app uses, and the names under which services send them. */
const DATA_FIELD_KEYS = {
  nickname: ['nickname'],
  user_id: ['user_id'],
  team_id: ['team_id'],
  match_id: ['match_id', 'matchId'],
  championshipId: ['championshipId', 'championship_id'],
  championshipName: ['championshipName'],
} as const;

export type NotificationData = Partial<Record<keyof typeof DATA_FIELD_KEYS, string>>;

/** A push notification in the app's own format, which is the same on Android and iOS. */
export interface InternalNotification {
  category: string;
  data: NotificationData;
  /** The page of our website that a marketing notification opens. */
  link?: string;
}

const toRecord = (value: unknown): Record<string, unknown> =>
  typeof value === 'object' && value !== null ? (value as Record<string, unknown>) : {};

const toText = (value: unknown): string | undefined =>
  (typeof value === 'string' && value) || (typeof value === 'number' && String(value)) || undefined;

/**
 * Converts a push notification to the app's own format. Payload fields with unexpected types are
 * ignored, because other services send notifications too.
 */
export function transformToInternal(notification: PushedNotification): InternalNotification {
  const payload = toRecord(notification.payload);
  const categoryCandidates = [
    notification.category,
    toRecord(payload.aps).category,
    payload.category,
    payload.ab_uri,
  ];
  const category = categoryCandidates.map(toText).find(Boolean) ?? 'no_category';
  // A marketing notification has a link instead of a category.
  if (parseZelvanLink(category)) return {category: 'no_category', data: {}, link: category};

  const fields = {...payload, ...toRecord(payload.data)};
  const data: NotificationData = {};
  for (const [field, names] of Object.entries(DATA_FIELD_KEYS)) {
    const value = names.map(name => toText(fields[name])).find(Boolean);
    if (value) data[field as keyof NotificationData] = value;
  }
  return {category, data};
}
