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
  isGameRegionAllowed,
  isSkillLevelRequirementMet,
  type RequirementError,
  regionError,
  skillLevelError,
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
import {holdsReservedSlot, isChampionshipFull, playerMeetsRequirement} from './checks';

type Props = Partial<WithChampionshipId>;

// These remember an answer for each set of arguments, so all views can share them.
const selectSubscription = makeSelectCurrentUserChampionshipSubscription();
const selectRegistration = makeSelectChampionshipRegistrationByUserId();
const selectPending = makeSelectCurrentUserPendingRequirements();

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

export function useIsSkillLevelMet(props: Props) {
  const minChampionshipSkillLevel = useAppSelector(state => selectMinSkillLevel(state, props));
  const maxChampionshipSkillLevel = useAppSelector(state => selectMaxSkillLevel(state, props));
  const playerSkillLevel = useAppSelector(state =>
    selectSkillLevel(state, selectGame(state, props) ?? ''),
  );
  const bounds = {minChampionshipSkillLevel, maxChampionshipSkillLevel};
  return {
    isSkillRequirementMet: isSkillLevelRequirementMet({...bounds, playerSkillLevel}),
    ...bounds,
  };
}

export function useIsTournamentFull(championshipId?: string) {
  return useAppSelector(state =>
    isChampionshipFull(
      selectChampionship(state, {championshipId}) ?? {},
      selectIsPreRegistrationEnabled(state, {championshipId}),
    ),
  );
}

/** A registration counts only together with its subscription. */
export function useEasyJoin({championshipId}: Props) {
  const userId = useAppSelector(selectCurrentUserId);
  const championshipSubscription = useAppSelector(state =>
    selectSubscription(state, {championshipId}),
  );
  const registration = useAppSelector(state => selectRegistration(state, {championshipId, userId}));
  const mode = useAppSelector(state => selectRegistrationMode(state, {championshipId}));
  return {
    championshipSubscription,
    registration: championshipSubscription && registration,
    isEasyJoinEnabled: mode === ChampionshipRegistrationMode.EasyJoin,
  };
}

/** An account that was entered by hand has to be linked properly, where the game allows it. */
export function useShouldReconnectAccount(gameId?: string) {
  return useAppSelector(state =>
    Boolean(
      gameId &&
        selectGameCanUpdateGameProfile(state, {gameId}) &&
        selectIsCurrentUserGameManualTagged(state, {gameId}),
    ),
  );
}

export function useGameRegistrationRequirement({championshipId}: Props) {
  const {isEasyJoinEnabled} = useEasyJoin({championshipId});
  const userId = useAppSelector(selectCurrentUserId);
  const pending = useAppSelector(state => selectPending(state, {championshipId, userId}));
  const gameId = useAppSelector(state => selectGame(state, {championshipId}));
  const gameLabel = useAppSelector(state =>
    gameId ? selectGameLongLabel(state, {gameId}) : undefined,
  );
  const shouldReconnectAccount = useShouldReconnectAccount(gameId);
  const shouldRegisterGame = pending && pending[0]?.type === RequirementTypes.GAME;
  return {isEasyJoinEnabled, shouldRegisterGame, gameLabel, gameId, shouldReconnectAccount};
}

export function usePlayersRequiredRequirement(props: Props) {
  const {isEasyJoinEnabled, championshipSubscription} = useEasyJoin(props);
  const totalPlayersRequired =
    useAppSelector(state => selectChampionshipTeamSize(state, props)) ?? 0;
  const isRequirementMet = (championshipSubscription?.roster?.length ?? 0) === totalPlayersRequired;
  const arePlayersRequired = isEasyJoinEnabled && totalPlayersRequired !== 0 && !isRequirementMet;
  return {arePlayersRequired, isRequirementMet, totalPlayersRequired};
}

export function useHasReservedSlot(championshipId?: string) {
  return useAppSelector(state => holdsReservedSlot(selectSubscription(state, {championshipId})));
}

/** What the user's account in the game lacks: the region, then the skill level. */
export function useGameAccountErrors(props: Props): RequirementError[] {
  const intl = useIntl();
  const {isRegionAllowed, championshipRegion} = useIsGameRegionAllowed(props);
  const {
    isSkillRequirementMet,
    minChampionshipSkillLevel: min,
    maxChampionshipSkillLevel: max,
  } = useIsSkillLevelMet(props);
  return [
    ...(isRegionAllowed ? [] : [regionError(intl, 'tournament', championshipRegion)]),
    ...(isSkillRequirementMet ? [] : [skillLevelError(intl, 'tournament', min, max)]),
  ];
}

export function usePreJoinErrors(championshipId?: string) {
  const intl = useIntl();
  const {registration} = useEasyJoin({championshipId});
  const errors = useGameAccountErrors({championshipId});
  return {errors: registration ? [] : errors, intl};
}

function useIsUnmet(props: Props, requirementType: RequirementTypes) {
  const {registration} = useEasyJoin(props);
  const userId = useAppSelector(selectCurrentUserId);
  return !playerMeetsRequirement({registration, requirementType, userId});
}

export function useBaseRequirements(props: Props) {
  const intl = useIntl();
  const accountErrors = useGameAccountErrors(props);
  const {championshipSubscription} = useEasyJoin(props);
  const codes = useAppSelector(state => selectWhiteListCountries(state, props));
  const isAbroad = useIsUnmet(props, RequirementTypes.COUNTRIES_ALLOWED);
  const isOutsider = useIsUnmet(props, RequirementTypes.PARTICIPANT_MEMBER);
  const errors = [...accountErrors];
  if (isAbroad && codes) {
    const countries = codes.map(countryCodeToName).filter(Boolean).join(', ');
    errors.push({
      title: intl.formatMessage(sharedMessages.countryRestrictedTitle),
      message: intl.formatMessage(sharedMessages.countryRestrictedMessage, {countries}),
    });
  }
  if (isOutsider) {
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
  const isUnmet = useIsUnmet(props, RequirementTypes.MEMBERSHIP);
  if (!isUnmet) return {};
  return {
    error: {
      title: intl.formatMessage(sharedMessages.upgradeToPlay),
      message: intl.formatMessage(sharedMessages.youMustHaveSubscription),
    },
  };
}
