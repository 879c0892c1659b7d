import type {Properties} from '#/platform/productAnalytics';
import type {mixpanelService} from './mixpanelService';

type Service = typeof mixpanelService;

let instance: Service | undefined;
let appType: string | null = null;
let pageCategory: string | null = null;

/**
 * Sagas send their events through this wrapper around `mixpanelService`. In builds without a
 * Mixpanel project, `setInstance` rejects and all other calls are ignored.
 */
export const Mixpanel = {
  async setInstance(service: Service): Promise<Service> {
    if (!service.getIsInit()) {
      throw new Error('mixpanelService must be initialised before calling setInstance');
    }
    instance = service;
    return service;
  },
  identify: (userId: string) => instance?.identify(userId),
  peopleSet: (properties: Properties) => instance?.peopleSet(properties),
  register: (properties: Properties) => instance?.register(properties),
  track: (event: string, properties: Properties) => instance?.track(event, properties),
  setConfig: () => instance?.setConfig(),
  alias: () => instance?.alias(),
  reset: () => instance?.reset(),
  getDistinctId: async () => instance?.getDistinctId(),
  /** `type` is the name of the operating system. `handleTrack` adds it to each event. */
  setAppType(type: string): void {
    appType = type;
  },
  getAppType: () => appType,
  setPageCategory(category: string): void {
    pageCategory = category;
  },
  getPageCategory: () => pageCategory,
};
