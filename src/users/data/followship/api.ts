import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {FollowChange} from './types';

const followship = zelvanApi.createEndpoint('/recommender/v1/followship');

export const targetOf = ({entityId, userId}: FollowChange): string => entityId || userId || '';

const bodyOf = ({refId, conversionPoint}: FollowChange) => ({
  refId,
  conversion_point: conversionPoint,
});

export const getFollowship = ({id}: {id: string}) => followship.get(encodePathSegment(id));
export const followEntity = (change: FollowChange) =>
  followship.post(encodePathSegment(targetOf(change)), bodyOf(change));
export const unfollowEntity = (change: FollowChange) =>
  followship.delete(encodePathSegment(targetOf(change)), {data: bodyOf(change)});
