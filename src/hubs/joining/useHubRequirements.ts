import {useIntl} from 'react-intl';
import {selectBirthDate, selectCurrentCountry, selectGeoCountry} from '#/auth/currentUser/account';
import {
  selectCurrentUserGameRegion,
  selectHasGameRegistered,
  selectSkillLevel,
} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {selectHub} from '#/hubs/data/hub/selectors';
import {findUnmetRequirements} from './requirements';

/** Checks whether the current user has linked the hub's game and meets the hub's requirements. */
export function useHubRequirements(hubId: string) {
  const intl = useIntl();
  const hub = useAppSelector(state => selectHub(state, {hubId}));
  const gameId = hub?.game ?? '';
  const player = {
    region: useAppSelector(state => selectCurrentUserGameRegion(state, {gameId})),
    level: useAppSelector(state => selectSkillLevel(state, gameId)),
    country: useAppSelector(selectCurrentCountry),
    geoCountry: useAppSelector(selectGeoCountry),
    birthDate: useAppSelector(selectBirthDate),
  };
  const isLinked = useAppSelector(state => selectHasGameRegistered(state, gameId));
  return {
    errorMessages: hub && findUnmetRequirements(hub, player, intl),
    /** Undefined if the hub isn't loaded yet, or if the player hasn't linked any game. */
    hasGameConnected: gameId ? isLinked : undefined,
    gameId: hub?.game,
  };
}
