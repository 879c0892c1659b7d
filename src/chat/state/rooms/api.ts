/*
 * Fetches a room's metadata over REST and converts the response to entity records.
 */
import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {chatApi, createRetryOptions} from '../chatApi';
import {parseMeta} from './parseMeta';
import type {MetaResponse, ParsedMeta} from './types';

/**
 * The response keys stay unconverted, because parseMeta reads names such as `users_meta` and
 * `room_meta`.
 */
const endpoint = chatApi.createEndpoint('/v4/meta', {convertResponseKeys: false});

export async function getMeta(channelId: string): Promise<ParsedMeta> {
  const {data} = await endpoint.get<MetaResponse>(
    `/${encodePathSegment(channelId)}`,
    createRetryOptions(),
  );
  return parseMeta(data, channelId);
}
