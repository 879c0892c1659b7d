import {env} from '#/core/config/env';
import {RestClient as ZelvanApi} from './client';

export {ZelvanApi};

/** The platform's REST gateway. Every service has an endpoint of its own, made once at load. */
const zelvanApi = new ZelvanApi({
  baseUrl: env(process.env.ZELVAN_API_BASE_URL || process.env.APP_ZELVAN_API_BASE_URL),
  retry: true,
});

export default zelvanApi;
