/*
 * Tells components how the current user takes part in a match. Both selectors are created once for
 * the module, so all components that use these hooks share them.
 */
import {useAppSelector} from '#/core/store/hooks';
import {
  makeSelectIsCurrentUserCaptain,
  makeSelectMatchCurrentUserFactionId,
} from '#/matchmaking/data/match/matchroomSelectors';

const selectIsCaptain = makeSelectIsCurrentUserCaptain();
const selectOwnFactionId = makeSelectMatchCurrentUserFactionId();

export const useIsCaptain = (matchId: string) =>
  useAppSelector(state => selectIsCaptain(state, {matchId}));

/** Returns undefined if the user doesn't play in the match. */
export const useOwnFactionId = (matchId: string) =>
  useAppSelector(state => selectOwnFactionId(state, {matchId}));
