import {env} from '#/core/config/env';
import {RestClient} from './client';

/** The platform's REST gateway. Every service has an endpoint of its own, made once at load. */
const zelvanApi = new RestClient({
  baseUrl: env(process.env.ZELVAN_API_BASE_URL || process.env.APP_ZELVAN_API_BASE_URL),
  retry: true,
});

export default zelvanApi;
