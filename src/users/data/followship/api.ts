/*
 * Calls the followship endpoint to read, create or delete a followship, with the profile's ID in
 * the path.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {FollowChange} from './types';

const followship = zelvanApi.createEndpoint('/recommender/v1/followship');

/**
 * Uses `||` instead of `??`, so an empty `entityId` also falls back to `userId`.
 */
export const getTargetId = ({entityId, userId}: FollowChange): string => entityId || userId || '';

const createRequestBody = ({refId, conversionPoint}: FollowChange) => ({
  refId,
  conversion_point: conversionPoint,
});

export const getFollowship = ({id}: {id: string}) => followship.get(encodePathSegment(id));
export const followEntity = (change: FollowChange) =>
  followship.post(encodePathSegment(getTargetId(change)), createRequestBody(change));
/**
 * The request body has to go into the `data` option here.
 */
export const unfollowEntity = (change: FollowChange) =>
  followship.delete(encodePathSegment(getTargetId(change)), {data: createRequestBody(change)});
