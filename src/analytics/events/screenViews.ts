import {createEnvelope} from '../schema/messages';

export const SCREEN_VIEW = 'zelvan.mobile.tracking.v2.ScreenView';

export interface ScreenParameters {
  gameId?: string;
  championshipId?: string;
}

/** The params of a route that are needed for tracking. */
export interface ScreenTrackingParams {
  screenId?: string;
  screenName?: string;
  /** How the player reached the screen, such as "Deeplink". */
  origin?: string;
  /** Maps the route's params to fields of the event, such as `id` to `championshipId`. */
  trackingParameters?: Readonly<Record<string, string>>;
}

/**
 * Returns the IDs for a screen view event, such as `{championshipId: '123'}`. `trackingParameters`
 * defines which of the route's params are included, and under which names.
 */
export function prepareTrackingParameters(params: object): ScreenParameters | undefined {
  const {trackingParameters} = params as ScreenTrackingParams;
  if (!trackingParameters) return undefined;
  return Object.fromEntries(
    Object.entries(trackingParameters)
      .map(([param, name]) => [name, (params as Record<string, unknown>)[param]])
      .filter(([, value]) => value),
  );
}

/** A player opened a screen or returned to it. */
export const ScreenViewEvent = (view: {
  screen?: string;
  screenId?: string;
  origin?: string;
  parameters?: ScreenParameters;
}) =>
  createEnvelope(SCREEN_VIEW, {
    screen: view.screen,
    screen_id: view.screenId,
    origin: view.origin,
    parameters: view.parameters && {
      game_id: view.parameters.gameId,
      championship_id: view.parameters.championshipId,
    },
  });

/** A player opened or left a tab within a screen. */
export const TabScreenViewEvent = (view: {
  status: 'focused' | 'blurred';
  screen: string;
  tab: string;
}) => createEnvelope('zelvan.mobile.tracking.v1.ScreenView', view);
