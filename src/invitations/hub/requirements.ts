/*
 * Compares the signed-in user's skill level and game region with what a hub demands. Each check is
 * a store selector that takes its limits from the hub, and a failed check becomes one error. The
 * errors go back to the caller for display, and their titles go to `onError`.
 */
import {useIntl} from 'react-intl';
import {
  selectCurrentUserGameRegion,
  selectHasGameRegistered,
  selectSkillLevel,
} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {
  createRegionError,
  createSkillLevelError,
  isGameRegionAllowed,
  isSkillLevelRequirementMet,
  type RequirementError,
} from '#/games/data/requirements';
import type {Hub} from '#/hubs/data/hub/types';
import {useReportErrors} from '../useInvite';

/**
 * The selector returns only the boolean, so a changed skill level causes a new render only if it
 * changes the outcome.
 */
export const useIsHubSkillLevelMet = (hub?: Hub): boolean =>
  useAppSelector(state =>
    isSkillLevelRequirementMet({
      minChampionshipSkillLevel: hub?.minSkillLevel,
      maxChampionshipSkillLevel: hub?.maxSkillLevel,
      playerSkillLevel: selectSkillLevel(state, hub?.game ?? ''),
    }),
  );

/**
 * Whether the region of the user's game account fits the hub. `checkRegion` is always true here,
 * because an invite is only valid for players in the hub's region.
 */
export const useIsUserGameRegionMetWithHub = (hub?: Hub): boolean =>
  useAppSelector(state => {
    // Both selectors below use this id, so the region and the registration describe the same game.
    const gameId = hub?.game ?? '';
    return isGameRegionAllowed({
      checkRegion: true,
      championshipRegion: hub?.region,
      currentGameRegion: selectCurrentUserGameRegion(state, {gameId}),
      gameRegistered: selectHasGameRegistered(state, gameId),
    });
  });

/**
 * The skill level error comes before the region error, and a user who fails both checks gets both.
 * The array is new on each render, but `useReportErrors` compares the joined titles, so an
 * unchanged result isn't reported twice.
 */
export function useHubRequirementErrors(
  hub: Hub | undefined,
  onError: (title: string) => void,
): RequirementError[] {
  const intl = useIntl();
  const isSkillLevelMet = useIsHubSkillLevelMet(hub);
  const isRegionMet = useIsUserGameRegionMetWithHub(hub);
  const errors = [
    ...(isSkillLevelMet
      ? []
      : [createSkillLevelError(intl, 'hub', hub?.minSkillLevel, hub?.maxSkillLevel)]),
    ...(isRegionMet ? [] : [createRegionError(intl, 'hub', hub?.region)]),
  ];
  useReportErrors(errors, onError);
  return errors;
}
