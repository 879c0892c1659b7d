import {env} from '#/core/config/env';
import {RestClient} from './client';

/** The platform's open API: no token, no referer, no reports, no retries. */
const zelvanOpenApi = new RestClient({baseUrl: env(process.env.APP_ZELVAN_OPEN_API_BASE_URL)});

export default zelvanOpenApi;
