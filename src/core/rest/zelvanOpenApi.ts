import {env} from '#/core/config/env';
import {RestClient} from './client';

/** The client for the platform's open API, which needs no access token. */
const zelvanOpenApi = new RestClient({baseUrl: env(process.env.APP_ZELVAN_OPEN_API_BASE_URL)});

export default zelvanOpenApi;
