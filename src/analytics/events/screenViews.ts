import {createEnvelope} from '../schema/messages';

export const SCREEN_VIEW = 'zelvan.mobile.tracking.v2.ScreenView';

export interface ScreenParameters {
  gameId?: string;
  championshipId?: string;
}

/** What the params of a counted route say of it. */
export interface ScreenTrackingParams {
  screenId?: string;
  screenName?: string;
  /** How the player came there. */
  origin?: string;
  /** The params that go into the event, and the name of each there. */
  trackingParameters?: Readonly<Record<string, string>>;
}

/** The ids that a route shows, under the names that the event has for them. */
export function prepareTrackingParameters(params: object): ScreenParameters | undefined {
  const {trackingParameters} = params as ScreenTrackingParams;
  if (!trackingParameters) return undefined;
  return Object.fromEntries(
    Object.entries(trackingParameters)
      .map(([param, name]) => [name, (params as Record<string, unknown>)[param]])
      .filter(([, value]) => value),
  );
}

/** A player sees a screen. */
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

/** A player begins or stops looking at a tab of a screen. */
export const TabScreenViewEvent = (view: {
  status: 'focused' | 'blurred';
  screen: string;
  tab: string;
}) => createEnvelope('zelvan.mobile.tracking.v1.ScreenView', view);
