/*
 * Loads lists of live streams and provides hooks that read them. `getStreams` wraps the API call
 * as a request, the `streams` domain stores each result under its stream ID, and both hooks
 * combine that request with the same selector. The other two calls in `streamApi` aren't connected
 * to the domain here.
 */
import {storeList} from '#/core/requests/caseReducers';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';
import {createRequest} from '#/core/requests/createRequest';
import {createUseLoadMoreRequestHook} from '#/core/requests/createUseLoadMoreRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createSelectEntityListByRequest} from '#/core/requests/selectors';
import {extractData} from '#/core/rest/extract';
import zelvanApi from '#/core/rest/zelvanApi';

/**
 * `profile` is required in this type, although the server can omit it. Code that reads streams
 * from elsewhere than the `streams` domain must check for it.
 */
export interface Stream {
  stream: {stream_id: string; channel_name: string; channel_logo?: string; viewers?: number};
  profile: {id: string; name?: string; avatar?: string; verified?: boolean};
  competition?: {name?: string} | null;
}

interface StreamsQuery {
  algorithm: string;
  /** The size of the preview image in pixels. */
  width?: number;
  height?: number;
  limit?: number;
  offset?: number;
}

const endpoint = zelvanApi.createEndpoint('/stream');

export const streamApi = {
  getStreams: (params: StreamsQuery) => endpoint.get('/v2/streamings', {params}),
  getStreamsCount: (params: object) => endpoint.get('/v2/streamings/count', {params}),
  getUserStream: (params: object) => endpoint.get('/v1/streamings', {params}),
};

export const getStreams = createRequest(
  'streams',
  'getStreams',
  extractData<StreamsQuery, {results?: Stream[] | null}>(streamApi.getStreams),
  {defaultOptions: {staleTime: 0, force: true}},
);

export const streams = createDomain('streams', createEntitiesState<Stream>()).addRequest(
  getStreams,
  {
    // Skip streams without a profile. The server returns them if the streamer's account was
    // deleted.
    success: storeList((item: Stream) => (item.profile ? item.stream?.stream_id : undefined)),
  },
);

const selectStreams = createSelectEntityListByRequest<Stream>();

/**
 * Both hooks use the same request and selector. They differ only in whether the component can load
 * further pages.
 */
export const useGetStreams = createUseLoadMoreRequestHook(getStreams, selectStreams);
export const useGetStreamsNoLoadMore = createUseRequestHook(getStreams, selectStreams);
