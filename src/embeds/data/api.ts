/*
 * Asks the metadata endpoint about one link, which is passed as a parameter.
 */
import zelvanApi from '#/core/rest/zelvanApi';
import type {EmbedRecord} from './types';

const endpoint = zelvanApi.createEndpoint('/metadata/v2');

export const getMetadata = ({url}: {url: string}) =>
  endpoint.get<EmbedRecord>('/extract', {params: {url}});
