/*
 * Turns an invite code into the texts that describe a tournament invite. The lookups form a chain:
 * the code leads to the invite, its entity gives the championship ID, and the championship gives
 * the game. Each link may still be undefined, so the IDs go through `skipIfMissing`, and the
 * results fill in over several renders.
 */
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {useGetGames} from '#/games/data/config/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {useTranslateSafeMessage} from '#/l10n/safeMessages';
import {getTypeIntl} from '#/tournaments/data/championship/constants/formats';
import {useGetChampionship} from '#/tournaments/data/championship/hooks';
import {
  selectChampionshipStart,
  selectGameModeLabel,
} from '#/tournaments/data/championship/selectors';
import {formatTournamentStartDate} from '#/tournaments/data/championship/startDate';
import {useInvite} from '../useInvite';

/**
 * Returns the details of an invite to a tournament team. Also works for users who aren't signed in.
 */
export function useChampionshipInvite(code?: string) {
  const translate = useTranslateSafeMessage();
  const {inviteRequest, invite, entity, isInvalidLink} = useInvite(code, 'championship');
  const championshipId = entity?.id;
  const {data: championship, isLoading} = useGetChampionship(() => ({
    championshipId: skipIfMissing(championshipId),
  }));
  // These are undefined until the championship has loaded, so the game and format labels are
  // missing until then.
  const {game, type, status} = championship ?? {};
  useGetGames(() => ({game: skipIfMissing(game)}));
  const gameLabel = useAppSelector(state => game && selectGameShortLabel(state, {gameId: game}));
  const modeLabel = useAppSelector(state => selectGameModeLabel(state, {championshipId}));
  const start = useAppSelector(state => selectChampionshipStart(state, {championshipId}));
  const formatLabel = type && translate({id: getTypeIntl(type)});
  // The name falls back to the one in the invite's entity, so it can appear before the
  // championship does. Missing labels are dropped from `subtitle`: two labels give one dot between
  // them, and none give an empty string.
  return {
    championshipId,
    game,
    status,
    isInvalidLink,
    isLoading: inviteRequest.isLoading || isLoading,
    inviterNickname: invite?.inviter?.nickname,
    championshipName: championship?.name ?? entity?.name,
    startsIn: start ? formatTournamentStartDate({time: start, status}) : undefined,
    subtitle: [gameLabel, modeLabel, formatLabel].filter(Boolean).join(' · '),
  };
}
