/*
 * Wraps the REST endpoints that register and remove a device's push token and that read and update
 * a user's notification settings. User IDs and tokens are encoded wherever they become part of a
 * path.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';

const notifications = zelvanApi.createEndpoint('/notifications/v1');

interface Device {
  userId: string;
  token: string;
}

/**
 * Callers that omit `channelType` register as `iosMobile`, so other kinds of devices must pass
 * their own.
 */
export const registerDevice = ({
  userId,
  token,
  badge = 0,
  channelType = 'iosMobile',
}: Device & {badge?: number; channelType?: string}) =>
  notifications.post<{payload: unknown}>(`/userinformation/${encodePathSegment(userId)}/token`, {
    token,
    badge,
    channelType,
  });

/**
 * Unlike in `registerDevice`, the token is part of the path here, so it must be encoded.
 */
export const removeDevice = ({userId, token, os}: Device & {os: string}) =>
  notifications.delete<{payload: unknown}>(
    `/userinformation/${encodePathSegment(userId)}/${os}/${encodePathSegment(token)}`,
  );

export const getUserNotifications = ({userId}: {userId: string}) =>
  notifications.get(`/userinformationsettings/${encodePathSegment(userId)}`);

export const updateUserNotifications = ({
  userId,
  notificationSettings,
}: {
  userId: string;
  notificationSettings: unknown;
}) =>
  notifications.put(`/userinformationsettings/${encodePathSegment(userId)}`, {
    notificationSettings,
  });

export const getUserNotificationsConfig = () => notifications.get('/notificationsconfigurations');
