import {createEnvelope} from '../schema/messages';

/** Details of the phone or browser. Each new session reports them. */
export interface AppContext {
  device?: {family: string};
  os?: {family: string; version: string; hasGoogleServices?: boolean};
  browser?: {family: string; version: string};
}

export const NEW_TRACKING_SESSION = 'zelvan.tracking.v1.NewTrackingSession';

const lowercaseFamilyAndVersion = ({family, version}: {family: string; version: string}) => ({
  family: family.toLowerCase(),
  version: version.toLowerCase(),
});

/** The first event of a session. It describes the app and the phone. */
export const NewTrackingSessionEvent = (appType: string, appCtx?: AppContext) =>
  createEnvelope(NEW_TRACKING_SESSION, {
    zelvan_app: appType,
    specs: appCtx && {
      browser: appCtx.browser && lowercaseFamilyAndVersion(appCtx.browser),
      device: appCtx.device && {family: appCtx.device.family.toLowerCase()},
      os: appCtx.os && {
        ...lowercaseFamilyAndVersion(appCtx.os),
        has_google_services: appCtx.os.hasGoogleServices,
      },
    },
  });
