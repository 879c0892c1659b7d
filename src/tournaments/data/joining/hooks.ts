/*
 * Gives components the state of the current user's attempt to join a championship, and turns unmet
 * requirements into translated errors. Two sources are combined: the user's game account is
 * compared with the championship's limits on the client, while country, team membership and
 * subscription requirements come from the stored registration. `useEasyJoin` is the base for the
 * second source, as it supplies the entry and registration that the other hooks read. Without a
 * registration, those requirements count as met, so no error appears before the user has joined.
 */
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {
  selectCurrentUserGameRegion,
  selectHasGameRegistered,
  selectIsCurrentUserGameManualTagged,
  selectSkillLevel,
} from '#/auth/currentUser/games';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameCanUpdateGameProfile, selectGameLongLabel} from '#/games/data/config/selectors';
import {
  createRegionError,
  createSkillLevelError,
  isGameRegionAllowed,
  isSkillLevelRequirementMet,
  type RequirementError,
} from '#/games/data/requirements';
import {countryCodeToName} from '#/l10n/countryNames';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectChampionship,
  selectChampionshipTeamSize,
  selectCheckRegion,
  selectGame,
  selectIsPreRegistrationEnabled,
  selectMaxSkillLevel,
  selectMinSkillLevel,
  selectRegion,
  selectRegistrationMode,
  selectWhiteListCountries,
} from '../championship/selectors';
import {ChampionshipRegistrationMode, type WithChampionshipId} from '../championship/types';
import {
  makeSelectChampionshipRegistrationByUserId,
  makeSelectCurrentUserPendingRequirements,
} from '../registration/selectors';
import {RequirementTypes} from '../registration/types';
import {makeSelectCurrentUserChampionshipSubscription} from '../subscriptions/selectors';
import {hasReservedSlot, isChampionshipFull, playerMeetsRequirement} from './checks';

/**
 * The championship ID is optional, so that components can call these hooks before they know it.
 */
type Props = Partial<WithChampionshipId>;

// All components can share these selectors, because each selector caches a result for each set of
// arguments.
const selectSubscription = makeSelectCurrentUserChampionshipSubscription();
const selectRegistration = makeSelectChampionshipRegistrationByUserId();
/**
 * Returns the requirements that are still open, in an order that matters:
 * `useGameRegistrationRequirement` looks only at the first one.
 */
const selectPendingRequirements = makeSelectCurrentUserPendingRequirements();

/**
 * Returns the championship's region along with the verdict, because `useGameAccountErrors` needs
 * it for the error text.
 */
export function useIsGameRegionAllowed(props: Props) {
  const championshipRegion = useAppSelector(state => selectRegion(state, props));
  const isRegionAllowed = useAppSelector(state => {
    const gameId = selectGame(state, props) ?? '';
    return isGameRegionAllowed({
      checkRegion: selectCheckRegion(state, props),
      championshipRegion,
      currentGameRegion: selectCurrentUserGameRegion(state, {gameId}),
      gameRegistered: selectHasGameRegistered(state, gameId),
    });
  });
  return {isRegionAllowed, championshipRegion};
}

/**
 * Passes the limits on with the verdict, so that the error text can name the same limits that were
 * checked.
 */
export function useIsSkillLevelMet(props: Props) {
  const minChampionshipSkillLevel = useAppSelector(state => selectMinSkillLevel(state, props));
  const maxChampionshipSkillLevel = useAppSelector(state => selectMaxSkillLevel(state, props));
  const playerSkillLevel = useAppSelector(state =>
    selectSkillLevel(state, selectGame(state, props) ?? ''),
  );
  const skillLevelLimits = {minChampionshipSkillLevel, maxChampionshipSkillLevel};
  return {
    isSkillRequirementMet: isSkillLevelRequirementMet({...skillLevelLimits, playerSkillLevel}),
    ...skillLevelLimits,
  };
}

export function useIsTournamentFull(championshipId?: string) {
  // As long as the championship isn't in the store, the empty object has no slot numbers, so the
  // tournament counts as not full. The selector returns a boolean, so the object created on each
  // run doesn't cause renders.
  return useAppSelector(state =>
    isChampionshipFull(
      selectChampionship(state, {championshipId}) ?? {},
      selectIsPreRegistrationEnabled(state, {championshipId}),
    ),
  );
}

/**
 * Returns the user's tournament entry (`championshipSubscription`) and its registration. If
 * `isEasyJoinEnabled` is true, players join alone and form a team afterwards. If the user has no
 * entry, a stored registration is ignored, because it belongs to a team that the user has left.
 */
export function useEasyJoin({championshipId}: Props) {
  const userId = useAppSelector(selectCurrentUserId);
  const championshipSubscription = useAppSelector(state =>
    selectSubscription(state, {championshipId}),
  );
  const registration = useAppSelector(state => selectRegistration(state, {championshipId, userId}));
  const registrationMode = useAppSelector(state => selectRegistrationMode(state, {championshipId}));
  // `registration` is undefined whenever there is no entry. The hooks below rely on this, because
  // a registration left over from a former team would otherwise hide or create errors.
  return {
    championshipSubscription,
    registration: championshipSubscription && registration,
    isEasyJoinEnabled: registrationMode === ChampionshipRegistrationMode.EasyJoin,
  };
}

/**
 * Whether the user must link their game account, because so far they have only entered it manually.
 */
export function useShouldReconnectAccount(gameId?: string) {
  // False without a game ID, and also if the game doesn't support updating the profile, because
  // then linking isn't offered as a way out.
  return useAppSelector(state =>
    Boolean(
      gameId &&
        selectGameCanUpdateGameProfile(state, {gameId}) &&
        selectIsCurrentUserGameManualTagged(state, {gameId}),
    ),
  );
}

/** `shouldRegisterGame` is true if the next requirement is to link a game account. */
export function useGameRegistrationRequirement({championshipId}: Props) {
  const {isEasyJoinEnabled} = useEasyJoin({championshipId});
  const userId = useAppSelector(selectCurrentUserId);
  const pendingRequirements = useAppSelector(state =>
    selectPendingRequirements(state, {championshipId, userId}),
  );
  const gameId = useAppSelector(state => selectGame(state, {championshipId}));
  const gameLabel = useAppSelector(state =>
    gameId ? selectGameLongLabel(state, {gameId}) : undefined,
  );
  const shouldReconnectAccount = useShouldReconnectAccount(gameId);
  // Only the first pending requirement counts, so a game requirement further down the list doesn't
  // set this yet. The value is undefined, not false, if there is no list of pending requirements.
  const shouldRegisterGame =
    pendingRequirements && pendingRequirements[0]?.type === RequirementTypes.GAME;
  return {isEasyJoinEnabled, shouldRegisterGame, gameLabel, gameId, shouldReconnectAccount};
}

/**
 * Tells whether the team still lacks players. With a team size of 5 and a roster of 3,
 * `arePlayersRequired` is true if players join alone, and false in the other registration modes,
 * although `isRequirementMet` is false in both cases.
 */
export function usePlayersRequiredRequirement(props: Props) {
  const {isEasyJoinEnabled, championshipSubscription} = useEasyJoin(props);
  const totalPlayersRequired =
    useAppSelector(state => selectChampionshipTeamSize(state, props)) ?? 0;
  // An unknown team size becomes 0 above. An empty or missing roster then counts as complete, and
  // the check for 0 below keeps `arePlayersRequired` false for any roster.
  const isRequirementMet = (championshipSubscription?.roster?.length ?? 0) === totalPlayersRequired;
  const arePlayersRequired = isEasyJoinEnabled && totalPlayersRequired !== 0 && !isRequirementMet;
  return {arePlayersRequired, isRequirementMet, totalPlayersRequired};
}

/**
 * False if the user has no entry, or has one that is only registered or pre-registered.
 */
export function useHasReservedSlot(championshipId?: string) {
  return useAppSelector(state => hasReservedSlot(selectSubscription(state, {championshipId})));
}

/** Returns an error for each requirement that the user's game account doesn't meet. */
export function useGameAccountErrors(props: Props): RequirementError[] {
  const intl = useIntl();
  const {isRegionAllowed, championshipRegion} = useIsGameRegionAllowed(props);
  const {
    isSkillRequirementMet,
    minChampionshipSkillLevel: min,
    maxChampionshipSkillLevel: max,
  } = useIsSkillLevelMet(props);
  // The region error comes first if both requirements are unmet. An empty array means that the
  // account fits.
  return [
    ...(isRegionAllowed ? [] : [createRegionError(intl, 'tournament', championshipRegion)]),
    ...(isSkillRequirementMet ? [] : [createSkillLevelError(intl, 'tournament', min, max)]),
  ];
}

export function usePreJoinErrors(championshipId?: string) {
  const intl = useIntl();
  const {registration} = useEasyJoin({championshipId});
  const errors = useGameAccountErrors({championshipId});
  // Once the user has a registration, the account errors are dropped, since they matter only
  // before joining. They are still computed above, because hooks must run in the same order on
  // every render.
  return {errors: registration ? [] : errors, intl};
}

/**
 * True only if the registration lists this requirement for the current user with a status other
 * than met. While the registration is missing, the result is false, so callers show no error.
 */
function useIsRequirementUnmet(props: Props, requirementType: RequirementTypes) {
  const {registration} = useEasyJoin(props);
  const userId = useAppSelector(selectCurrentUserId);
  return !playerMeetsRequirement({registration, requirementType, userId});
}

/** Returns errors if the user's game account, country or team doesn't meet the requirements. */
export function useBaseRequirements(props: Props) {
  const intl = useIntl();
  const accountErrors = useGameAccountErrors(props);
  const {championshipSubscription} = useEasyJoin(props);
  const allowedCountryCodes = useAppSelector(state => selectWhiteListCountries(state, props));
  const isCountryForbidden = useIsRequirementUnmet(props, RequirementTypes.COUNTRIES_ALLOWED);
  const isNotTeamMember = useIsRequirementUnmet(props, RequirementTypes.PARTICIPANT_MEMBER);
  // Copies the array, so that the errors added below don't change the one that
  // `useGameAccountErrors` returned.
  const errors = [...accountErrors];
  // The error has to name the allowed countries, so it is left out if the championship has no list
  // of them.
  if (isCountryForbidden && allowedCountryCodes) {
    // Codes without a known name are dropped, so that they leave no gaps between the commas.
    const countries = allowedCountryCodes.map(countryCodeToName).filter(Boolean).join(', ');
    errors.push({
      title: intl.formatMessage(sharedMessages.countryRestrictedTitle),
      message: intl.formatMessage(sharedMessages.countryRestrictedMessage, {countries}),
    });
  }
  // The team name comes from the user's entry and is left blank in the text if the entry has no
  // team.
  if (isNotTeamMember) {
    const team = championshipSubscription?.team?.name ?? '';
    errors.push({
      title: intl.formatMessage(sharedMessages.participantMemberRequired),
      message: intl.formatMessage(sharedMessages.participantMemberRequiredDescription, {team}),
    });
  }
  return {errors};
}

export function useMembershipRequirements(props: Props): {error?: RequirementError} {
  const intl = useIntl();
  const isUnmet = useIsRequirementUnmet(props, RequirementTypes.MEMBERSHIP);
  // This early return must stay below the hook calls, so that their order is the same on every
  // render. Callers detect an unmet membership by the presence of `error`.
  if (!isUnmet) return {};
  return {
    error: {
      title: intl.formatMessage(sharedMessages.upgradeToPlay),
      message: intl.formatMessage(sharedMessages.youMustHaveSubscription),
    },
  };
}
