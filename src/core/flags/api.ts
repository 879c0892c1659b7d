import type {CallOptions} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';

const endpoint = zelvanApi.createEndpoint('/flags/v1/eval');

/** A flag that is on for the user. The service omits flags that are off. */
export interface FlagRecord {
  id: string;
  /** Names of variations, separated by commas. */
  variation?: string | null;
}

export const getFlagsWithConfig = (config: CallOptions = {}) =>
  endpoint.get<{payload?: FlagRecord[]}>('', config);

export const getFlags = ({anonymousId}: {anonymousId?: string} = {}) =>
  getFlagsWithConfig(
    anonymousId ? {headers: {'anonymous-id': anonymousId}, params: {anonymousId}} : {},
  );
