import {encodePathSegment} from '#/core/rest/encodePathSegment';
import {chatApi, patientCall} from '../chatApi';
import {parseMeta} from './parseMeta';
import type {MetaAnswer, ParsedMeta} from './types';

const endpoint = chatApi.createEndpoint('/v4/meta', {convertResponseKeys: false});

export async function getMeta(channelId: string): Promise<ParsedMeta> {
  const {data} = await endpoint.get<MetaAnswer>(`/${encodePathSegment(channelId)}`, patientCall());
  return parseMeta(data, channelId);
}
