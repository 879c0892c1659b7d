import {READ_ONLY_POST} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';

const presence = zelvanApi.createEndpoint('/user-presence/v1');

export const count = () => presence.get('/count');
export const getPresence = (params: object) => presence.get('/users/connected', {params});
export const getUserPresence = ({userIds}: {userIds: string[]}) =>
  presence.post('/users/connected', {user_ids: userIds}, READ_ONLY_POST);
