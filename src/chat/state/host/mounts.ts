// State for host applications that embed the chat in one or more panels. Each panel has a mount id.
import {createAction} from '@reduxjs/toolkit';
import * as colors from '#/core/log/colors';
import logger from '#/core/log/logger';
import {
  makeEmptyObject,
  makeReducer,
  omitRecords,
  type Records,
} from '#/core/store/recordStoreHelpers';
import {dispatchAndEmit} from '../hostEvents';
import type {WithUserId} from '../ids';
import type {ChatThunk} from '../services';
import type {WithPayload} from '../sliceHandlers';

export interface DisplaySettings {
  MESSAGES_AND_INPUT?: 'MESSAGES_AND_INPUT_HIDE';
  LEFT_SIDEBAR?: 'LEFT_SIDEBAR_SHOW' | 'LEFT_SIDEBAR_HIDE';
  RIGHT_SIDEBAR?: 'RIGHT_SIDEBAR_SHOW' | 'RIGHT_SIDEBAR_HIDE';
  TOOLBAR?: 'TOOLBAR_SHOW' | 'TOOLBAR_HIDE';
  WINDOW_MODE?: 'MINIMIZED' | 'MAXIMIZED';
}

const DEFAULT_DISPLAY_SETTINGS: DisplaySettings = {
  LEFT_SIDEBAR: 'LEFT_SIDEBAR_SHOW',
  RIGHT_SIDEBAR: 'RIGHT_SIDEBAR_SHOW',
  TOOLBAR: 'TOOLBAR_SHOW',
  WINDOW_MODE: 'MINIMIZED',
};

const BORDER = `1px solid ${colors.ZELVAN_GRAY_800}`;

const DEFAULT_THEME = {
  MAIN_BG: colors.ZELVAN_GRAY_500,
  MESSAGE_HOVER_BG: colors.ZELVAN_GRAY_450,
  RIGHT_SIDEBAR_BG: colors.ZELVAN_GRAY_500,
  RIGHT_SIDEBAR_BORDER_LEFT: BORDER,
  MESSAGE_MENU_ITEM_BG: colors.ZELVAN_GRAY_900,
  MESSAGE_MENU_ITEM_HOVER_BG: colors.ZELVAN_GRAY_850,
  MESSAGE_MENU_ITEM_FG: colors.ZELVAN_GRAY_300,
  PIN_POPOUT_BG: colors.ZELVAN_GRAY_500,
  PIN_POPOUT_HEADER_BORDER_BOTTOM: BORDER,
  TOOLBAR_ICON_BG: colors.ZELVAN_GRAY_500,
  TOOLBAR_ICON_HOVER_BG: colors.ZELVAN_GRAY_800,
  TOOLBAR_ICON_ACTIVE_BG: colors.ZELVAN_GRAY_800,
  TOOLBAR_ICON_FG: colors.ZELVAN_GRAY_200,
  TOOLBAR_ICON_HOVER_FG: colors.ZELVAN_GRAY_100,
  TOOLBAR_ICON_ACTIVE_FG: colors.ZELVAN_GRAY_100,
};
export type MountTheme = Partial<Record<keyof typeof DEFAULT_THEME, string>>;

type WithMountId = {mountId: string};
type Mount = WithMountId & {displaySettings?: DisplaySettings; theme?: MountTheme};

export const mounted = createAction<Mount>('MOUNTED');
export const unmounted = createAction<WithMountId>('UNMOUNTED');
export const updateThemeAction = createAction<Mount>('THEME_UPDATED');

const createDisplayAction = (type: string, displaySettings: DisplaySettings) =>
  createAction(type, ({mountId}: WithMountId) => ({payload: {mountId, displaySettings}}));

export const showRightSidebar = createDisplayAction('SHOW_RIGHT_SIDEBAR', {
  RIGHT_SIDEBAR: 'RIGHT_SIDEBAR_SHOW',
});
export const hideRightSidebar = createDisplayAction('HIDE_RIGHT_SIDEBAR', {
  RIGHT_SIDEBAR: 'RIGHT_SIDEBAR_HIDE',
});
export const maximizedAction = createDisplayAction('MAXIMIZED', {WINDOW_MODE: 'MAXIMIZED'});
export const minimizedAction = createDisplayAction('MINIMIZED', {WINDOW_MODE: 'MINIMIZED'});

const setWindowMode =
  (mode: 'MAXIMIZED' | 'MINIMIZED', action: typeof maximizedAction) =>
  ({mountId}: Partial<WithMountId>): ChatThunk =>
  dispatch => {
    if (mountId) dispatch(dispatchAndEmit(action({mountId}), mode));
    else logger.error(`updateDisplaySettings: 'mountId' is required, but was passed: ${mountId}`);
  };

export const maximize = setWindowMode('MAXIMIZED', maximizedAction);
export const minimize = setWindowMode('MINIMIZED', minimizedAction);

export const updateTheme = (change: WithMountId & {theme: MountTheme}) =>
  dispatchAndEmit(updateThemeAction(change), 'THEME_UPDATED');

/** Asks the host application to remove a player, because the chat itself can't do this. */
export const kickPlayer =
  (player: WithUserId & {nickname: string}): ChatThunk =>
  (_dispatch, _getState, {hostApi}) =>
    hostApi.emit({type: 'KICK_PLAYER', payload: player});

/** Creates a reducer for one field of each panel. The actions in `changes` update the field. */
function createMountReducer<T>(
  field: 'displaySettings' | 'theme',
  defaults: T,
  changes: {type: string}[],
) {
  const storeField = (state: Records<T>, mount: Mount, previousValue?: T) => ({
    ...state,
    [mount.mountId]: {...previousValue, ...mount[field]} as T,
  });
  const updateField = (state: Records<T>, {payload}: WithPayload<Mount>) =>
    storeField(state, payload, state[payload.mountId]);
  return makeReducer<Records<T>>(makeEmptyObject, {
    [mounted.type]: (state, {payload}) => storeField(state, payload, defaults),
    [unmounted.type]: (state, {payload}) => omitRecords(state, [payload.mountId]),
    ...Object.fromEntries(changes.map(({type}) => [type, updateField])),
  });
}

export const displaySettings = createMountReducer('displaySettings', DEFAULT_DISPLAY_SETTINGS, [
  showRightSidebar,
  hideRightSidebar,
  maximizedAction,
  minimizedAction,
]);

export const themes = createMountReducer<MountTheme>('theme', DEFAULT_THEME, [updateThemeAction]);
