import zelvanApi from '#/core/rest/zelvanApi';

/** What a viewer does with something: watches a video, sees a post. */
export interface Interaction {
  entity: {id?: string; type: string};
  action: {
    type: string;
    /** The part that was pressed. */
    target?: string;
    embed_type?: string;
    embed_url?: string;
    embed_domain?: string;
  };
  referrerId?: string;
}

const endpoint = zelvanApi.createEndpoint('/engagement/v1');

export const interact = (interaction: Interaction) => endpoint.post('/interactions', interaction);
