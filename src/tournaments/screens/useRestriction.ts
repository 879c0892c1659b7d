/*
 * Turns a sensitive tournament's join checks and the current user's data into one translated
 * sentence. The store supplies both, `checkJoinRequirements` judges age and country separately,
 * and the pair of results decides the message. A specific reason is given only when exactly one
 * check failed.
 */
import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import {selectPartialCurrentUserForSensitiveCheck} from '#/auth/currentUser/account';
import {selectCurrentUserRoles} from '#/auth/currentUser/roles';
import {useAppSelector} from '#/core/store/hooks';
import {getCountryTranslationKey} from '#/l10n/countryList';
import {translateSafeMessage} from '#/l10n/safeMessages';
import {sharedMessages} from '#/l10n/sharedMessages';
import {
  selectJoinChecksForSensitiveChampionship,
  selectSensitive,
} from '#/tournaments/data/championship/selectors';
import {checkJoinRequirements, getCheckedCountry} from '#/tournaments/data/joining/checks';

/**
 * Returns why the user can't open a tournament, or undefined if they can. The user's age and
 * country are checked only if the tournament is marked as sensitive.
 */
export function useRestriction(championshipId: string): string | undefined {
  const intl = useIntl();
  const args = {championshipId};
  // For a tournament that isn't sensitive this yields undefined, which ends the hook early below.
  // `shallowEqual` avoids a re-render when the selector returns a new object with the same field
  // values.
  const joinChecks = useAppSelector(
    state =>
      selectSensitive(state, args)
        ? selectJoinChecksForSensitiveChampionship(state, args)
        : undefined,
    shallowEqual,
  );
  const user = useAppSelector(selectPartialCurrentUserForSensitiveCheck);
  const isStaff = useAppSelector(state => selectCurrentUserRoles(state)?.includes('championships'));
  if (!joinChecks || isStaff) return undefined;

  const passedChecks = checkJoinRequirements(joinChecks, user);
  if (passedChecks.minAge && passedChecks.country) return undefined;

  const countryCode = getCheckedCountry(joinChecks, user);
  // Both checks passing has already returned, so a passed age here means that the country failed.
  if (passedChecks.minAge && countryCode) {
    const country = translateSafeMessage({
      intl,
      id: getCountryTranslationKey(countryCode),
      fallback: countryCode.toUpperCase(),
    });
    return intl.formatMessage(sharedMessages.thisTournamentIsNotAccessibleFromX, {country});
  }
  if (passedChecks.country && joinChecks.minAge) {
    return intl.formatMessage(sharedMessages.thisTournamentIsNotAccessibleToPlayersXAndOver, {
      minAge: joinChecks.minAge,
    });
  }
  // Reached if both checks failed, or if the failed one has no country or minimum age to name.
  return intl.formatMessage(sharedMessages.youDoNotHavePermissionToViewThisTournament);
}
