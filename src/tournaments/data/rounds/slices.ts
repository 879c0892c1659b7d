/*
 * Stores group rounds and round configurations in two separate Redux domains. Rounds are stored
 * one by one under an ID made from group, round number and championship, while configurations are
 * stored as one array under the championship's ID.
 */
import {storeList} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import {
  deleteChampionshipRoundConfiguration,
  getAllChampionshipRoundConfigurations,
  getChampionshipGroups,
  saveChampionshipRoundConfiguration,
} from './requests';
import type {GroupRound, RoundConfiguration} from './types';

/**
 * Round 3 of group 1 in championship `abc` gets the ID `1-3_abc`. A missing group counts as 0, so
 * a lookup must pass the same group that the stored round has.
 */
export const generateChampionshipGroupRoundId = (
  number: number,
  championshipId: string,
  group?: number,
): string => `${group ?? 0}-${number}_${championshipId}`;

/**
 * The generated ID is written after the other fields of the round, so it replaces any `id` in the
 * response and equals the key of the entity.
 */
export const championshipGroup = createDomain(
  'championshipGroup',
  createEntitiesState<GroupRound>(),
).addRequest(getChampionshipGroups, {
  success: storeList(
    ({number, championshipId, group}) =>
      generateChampionshipGroupRoundId(number, championshipId, group),
    (state, id, round) => storeEntity(state, id, {...(round as GroupRound), id}),
  ),
});

/**
 * The round configurations of each championship. Saving or deleting a configuration doesn't change
 * the stored list, so refetch the list afterwards.
 */
export const championshipRoundConfiguration = createDomain(
  'championshipRoundConfiguration',
  createEntitiesState<RoundConfiguration[]>(),
  {disableDefaultFailureHandler: true},
)
  .addRequest(getAllChampionshipRoundConfigurations, {
    success(state, action) {
      const {championshipId} = action.meta.request.args;
      const items = action.payload?.items;
      // A response without an array of items stores an empty list, so an earlier list doesn't
      // linger and readers can rely on an array.
      storeEntity(state, championshipId, Array.isArray(items) ? items : []);
      setResult(state, action, championshipId);
    },
  })
  .addRequest(saveChampionshipRoundConfiguration, {success: false})
  .addRequest(deleteChampionshipRoundConfiguration, {success: false});
