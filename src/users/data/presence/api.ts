/*
 * Calls the presence service for counts and connected users. One path serves both a GET with free
 * parameters and a POST with user IDs.
 */
import {READ_ONLY_POST} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';

const presenceEndpoint = zelvanApi.createEndpoint('/user-presence/v1');

export const count = () => presenceEndpoint.get('/count');
export const getPresence = (params: object) => presenceEndpoint.get('/users/connected', {params});
export const getUserPresence = ({userIds}: {userIds: string[]}) =>
  presenceEndpoint.post('/users/connected', {user_ids: userIds}, READ_ONLY_POST);
