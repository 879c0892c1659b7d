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
import {checkedCountry, checkJoinRequirements} from '#/tournaments/data/joining/checks';

/** Why the user may not look at a sensitive tournament; nothing where they may. */
export function useRestriction(championshipId: string): string | undefined {
  const intl = useIntl();
  const ids = {championshipId};
  const checks = useAppSelector(
    state =>
      selectSensitive(state, ids)
        ? selectJoinChecksForSensitiveChampionship(state, ids)
        : undefined,
    shallowEqual,
  );
  const user = useAppSelector(selectPartialCurrentUserForSensitiveCheck);
  const isStaff = useAppSelector(state => selectCurrentUserRoles(state)?.includes('championships'));
  if (!checks || isStaff) return undefined;

  const met = checkJoinRequirements(checks, user);
  if (met.minAge && met.country) return undefined;

  const refused = checkedCountry(checks, user);
  if (met.minAge && refused) {
    const country = translateSafeMessage({
      intl,
      id: getCountryTranslationKey(refused),
      fallback: refused.toUpperCase(),
    });
    return intl.formatMessage(sharedMessages.thisTournamentIsNotAccessibleFromX, {country});
  }
  if (met.country && checks.minAge) {
    return intl.formatMessage(sharedMessages.thisTournamentIsNotAccessibleToPlayersXAndOver, {
      minAge: checks.minAge,
    });
  }
  return intl.formatMessage(sharedMessages.youDoNotHavePermissionToViewThisTournament);
}
