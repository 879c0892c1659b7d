import {useAppSelector} from '#/core/store/hooks';
import {
  makeSelectIsCurrentUserCaptain,
  makeSelectMatchCurrentUserFactionId,
} from '#/matchmaking/data/match/matchroomSelectors';

const selectIsCaptain = makeSelectIsCurrentUserCaptain();
const selectOwnFactionId = makeSelectMatchCurrentUserFactionId();

export const useIsCaptain = (matchId: string) =>
  useAppSelector(state => selectIsCaptain(state, {matchId}));

/** Nothing for somebody who only watches. */
export const useOwnFactionId = (matchId: string) =>
  useAppSelector(state => selectOwnFactionId(state, {matchId}));
