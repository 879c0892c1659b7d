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
 * Selects the queues that `getQueuesByEntity` has loaded for an entity, such as a hub. Ignores
 * requests with additional `params`, because their results are stored separately.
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

// A queue can offer special matches, which the service calls "super matches". If
// `superMatchEnabled` is true, the queue always offers them. Otherwise, it offers them only under
// the conditions in `superMatchRequirement`.
export const selectQueueSuperMatchRequirements = (state: RootState, args: EntityRef) =>
  selectQueueByEntity(state, args)?.superMatchRequirement;
export const selectIsSuperMatchAvailable = (state: RootState, args: EntityRef): boolean =>
  Object.keys(selectQueueSuperMatchRequirements(state, args) ?? {}).length > 0;
export const selectIsGuaranteedSuperMatchAvailable = (state: RootState, args: EntityRef): boolean =>
  selectQueueByEntity(state, args)?.superMatchEnabled ?? false;

/** A property that can have several values, such as the maps that a player wants to play. */
interface MultiSelectProperty {
  value?: unknown;
  multi_select?: {minimum?: number; memberships?: unknown};
}

/** Returns a nested value. For example, the path "tree.map" returns `record.tree.map`. */
function getAtPath(record: unknown, path: string): unknown {
  let value = record;
  for (const key of path.split('.')) {
    value = (value as Record<string, unknown> | null | undefined)?.[key];
  }
  return value;
}

/**
 * Selects the first queue in which players can choose several values of a property, such as several
 * maps. `queuePropertyMultiSelectDataPath` is the path of this property in the queue.
 */
export const makeSelectMultiQueueDataByEntity = () =>
  createSelector(
    [
      makeSelectQueuesByEntity(),
      (_: RootState, args: EntityRef & {queuePropertyMultiSelectDataPath: string}) =>
        args.queuePropertyMultiSelectDataPath,
    ],
    (queues, propertyPath) => {
      const getProperty = (queue: QueueRecord) =>
        getAtPath(queue, `${propertyPath}.values`) as MultiSelectProperty | undefined;
      const queue = queues?.find(candidate => getProperty(candidate)?.multi_select);
      if (!queue) return undefined;
      const {value: values, multi_select} = getProperty(queue) ?? {};
      return {
        queue,
        values,
        minimum: multi_select?.minimum,
        memberships: multi_select?.memberships,
      };
    },
  );
