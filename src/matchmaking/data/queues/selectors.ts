import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {
  createSelectEntityListByRequest,
  createSelectRequestByArgs,
} from '#/core/requests/selectors';
import {createStableSelector} from '#/core/store/createStableSelector';
import {getQueuesByEntity} from './requests';
import type {BanSetting, EntityType, QueueRecord} from './types';

interface EntityRef {
  entityId: string;
  entityType: EntityType;
}

const selectListRequest = createSelectRequestByArgs(getQueuesByEntity);
const selectRequestedQueues = createSelectEntityListByRequest<QueueRecord>();
const selectQueues = (state: RootState) => state.queues_next;

/**
 * Selects the queues that `getQueuesByEntity` has loaded for this entity. Requests with additional
 * `params` are stored separately and aren't considered.
 */
export const makeSelectQueuesByEntity = () =>
  createStableSelector(
    [
      selectQueues,
      (state: RootState, {entityId, entityType}: EntityRef) =>
        selectListRequest(state, {entityId, entityType}),
    ],
    selectRequestedQueues,
  );

export const selectQueuesByEntity = makeSelectQueuesByEntity();

export const selectAreQueuesByEntityEmpty = (state: RootState, args: EntityRef): boolean =>
  !selectQueuesByEntity(state, args)?.length;

export const selectFirstActiveQueueByEntity = (state: RootState, args: EntityRef) =>
  selectQueuesByEntity(state, args)?.find(({open, paused}) => open && !paused);

const createActiveQueueSelector =
  <T>(getValue: (queue: QueueRecord) => T) =>
  (state: RootState, args: EntityRef): T | undefined => {
    const queue = selectFirstActiveQueueByEntity(state, args);
    return queue && getValue(queue);
  };

/**
 * Whether players can be banned, for example for leaving a match. Bans for not picking or not
 * voting aren't considered, because the app never shows them.
 */
const isAnyBanEnabled = ({noAccept, noShow, leaver, disqualified}: BanSetting): boolean =>
  [noAccept, noShow, leaver, ...(disqualified ?? [])].some(ban => ban?.enabled);

export const selectFirstActiveQueueByEntityNOfPlayers = createActiveQueueSelector(
  queue => queue.noOfPlayers,
);
export const selectFirstActiveQueueByEntityBanSetting = createActiveQueueSelector(
  queue => queue.banSetting,
);
export const selectFirstActiveQueueByEntityBanSettingIsAnyEnabled = (
  state: RootState,
  args: EntityRef,
): boolean => isAnyBanEnabled(selectFirstActiveQueueByEntityBanSetting(state, args) ?? {});
export const selectFirstActiveQueueByEntityGameMetaRestrictions = createActiveQueueSelector(
  queue => queue.gameMetaRestrictions,
);
export const selectFirstActiveQueueByEntityJoinType = createActiveQueueSelector(
  queue => queue.joinType,
);
export const selectFirstActiveQueueByEntityJoinTypeMaxParty = createActiveQueueSelector(
  queue => queue.joinType?.maxParty,
);

/** Returns any stored queue of the entity, even if the queue is closed. */
export const selectQueueByEntity = (state: RootState, args: EntityRef): QueueRecord | undefined =>
  Object.values(selectQueues(state).entities).find(
    ({entityId, entityType}) => entityId === args.entityId && entityType === args.entityType,
  );

// Some queues offer special "super matches", either under certain requirements or guaranteed.
export const selectQueueSuperMatchRequirements = (state: RootState, args: EntityRef) =>
  selectQueueByEntity(state, args)?.superMatchRequirement;
export const selectIsSuperMatchAvailable = (state: RootState, args: EntityRef): boolean =>
  Object.keys(selectQueueSuperMatchRequirements(state, args) ?? {}).length > 0;
export const selectIsGuaranteedSuperMatchAvailable = (state: RootState, args: EntityRef): boolean =>
  selectQueueByEntity(state, args)?.superMatchEnabled ?? false;

interface MultiSelect {
  value?: unknown;
  multi_select?: {minimum?: number; memberships?: unknown};
}

/** Returns the nested value at a path such as "tree.map". */
const getAtPath = (record: unknown, path: string): unknown =>
  path
    .split('.')
    .reduce<unknown>((value, key) => (value as Record<string, unknown> | null)?.[key], record);

/** Selects the first queue where players can choose several values of a property, such as maps. */
export const makeSelectMultiQueueDataByEntity = () =>
  createSelector(
    [
      makeSelectQueuesByEntity(),
      (_: RootState, args: EntityRef & {queuePropertyMultiSelectDataPath: string}) =>
        args.queuePropertyMultiSelectDataPath,
    ],
    (queues, path) => {
      const getMultiSelect = (queue: QueueRecord) =>
        getAtPath(queue, `${path}.values`) as MultiSelect | undefined;
      const queue = queues?.find(candidate => getMultiSelect(candidate)?.multi_select);
      if (!queue) return undefined;
      const {value, multi_select} = getMultiSelect(queue) ?? {};
      const {minimum, memberships} = multi_select ?? {};
      return {queue, values: value, minimum, memberships};
    },
  );
