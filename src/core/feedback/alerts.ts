import {createAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {createDomain, createEntitiesState} from '#/core/requests/createDomain';

/** The texts of an alert, as keys of `sharedMessages`. Only one alert is queued for each title. */
export interface QueuedAlert {
  intlTitle: string;
  intlMessage: string;
}

export const addAlert = createAction('addAlert', (intlTitle: string, intlMessage: string) => ({
  payload: {intlTitle, intlMessage},
}));
export const removeAlerts = createAction('removeAlerts');

/** Native alerts that are waiting to be shown. */
export const alerts = createDomain('alerts', createEntitiesState<QueuedAlert>(), {
  disableDefaultFailureHandler: true,
})
  .addCase(addAlert, (state, {payload}) => {
    state.entities[payload.intlTitle] = payload;
  })
  .addCase(removeAlerts, state => {
    state.entities = {};
  });

export const selectLastAlert = (state: RootState): QueuedAlert | undefined =>
  Object.values(state.alerts.entities).at(-1);
