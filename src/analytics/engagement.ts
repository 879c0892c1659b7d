import zelvanApi from '#/core/rest/zelvanApi';

/** One interaction of a player with a post or video, such as a view or a press. */
export interface Interaction {
  /** The post or video. */
  entity: {id?: string; type: string};
  action: {
    type: string;
    /** The part of the post that was pressed, such as "like". */
    target?: string;
    embed_type?: string;
    embed_url?: string;
    embed_domain?: string;
  };
  /** The platform that hosts the video. Only set for videos. */
  referrerId?: string;
}

const endpoint = zelvanApi.createEndpoint('/engagement/v1');

/** Reports an interaction to the platform's engagement service. */
export const interact = (interaction: Interaction) => endpoint.post('/interactions', interaction);
