import {env} from '#/core/config/env';
import {RestClient as ZelvanApi} from './client';

export {ZelvanApi};

/** The client for the platform's REST gateway, from which each service creates its own endpoint. */
const zelvanApi = new ZelvanApi({
  baseUrl: env(process.env.ZELVAN_API_BASE_URL || process.env.APP_ZELVAN_API_BASE_URL),
  retry: true,
});

export default zelvanApi;
