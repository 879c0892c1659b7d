import zelvanApi from '#/core/rest/zelvanApi';

/** Something that a player did with a post or video, such as viewing it. */
export interface Interaction {
  entity: {id?: string; type: string};
  action: {
    type: string;
    /** The part of the post that was pressed, such as "like". */
    target?: string;
    embed_type?: string;
    embed_url?: string;
    embed_domain?: string;
  };
  referrerId?: string;
}

const endpoint = zelvanApi.createEndpoint('/engagement/v1');

export const interact = (interaction: Interaction) => endpoint.post('/interactions', interaction);
