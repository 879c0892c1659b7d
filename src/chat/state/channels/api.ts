import {encodePathSegment} from '#/core/rest/encodePathSegment';
import zelvanApi from '#/core/rest/zelvanApi';
import type {HubMembership, HubMemberships} from './types';

const hubs = zelvanApi.createEndpoint('/hubs/v1');

/** Fetches the hubs that the user has joined. */
export async function getHubMemberships(userId: string, limit?: number): Promise<HubMemberships> {
  const {data} = await hubs.get<{payload?: {items?: HubMembership[] | null} | null}>(
    `/user/${encodePathSegment(userId)}/membership`,
    {params: {limit}},
  );
  // Skip the memberships of deleted hubs, which have no `competition` anymore.
  const entriesByHub = (data.payload?.items ?? []).flatMap(membership =>
    membership?.competition?.guid ? [[membership.competition.guid, membership]] : [],
  );
  return {entities: {hubMemberships: Object.fromEntries(entriesByHub)}, result: userId};
}
