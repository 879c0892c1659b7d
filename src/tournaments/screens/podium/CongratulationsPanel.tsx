import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {selectFeatureFlagValue} from '#/core/flags/selectors';
import {need} from '#/core/requests/requestArgsHooks';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {useGetChampionshipResults} from '#/tournaments/data/results/hooks';
import {selectChampionshipResult} from '#/tournaments/data/results/selectors';
import {useEntry} from '#/tournaments/joining/useEntry';
import {EDGE} from '#/ui/loaded/edges';
import Card from '#/ui/surfaces/Card';
import ListContent from '#/ui/surfaces/ListContent';
import TextBlock from '#/ui/text/TextBlock';
import {Arrow} from '../parts';
import {useRankings} from '../results/useRankings';
import {useChampionship} from '../useChampionship';
import {findTopThreePlace, getTopThreeUserRanking} from './podium';

/** Leads one of the first three of a finished tournament to their card. */
export function CongratulationsPanel({championshipId}: ByChampionship) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const userId = useAppSelector(selectCurrentUserId);
  const teamId = useEntry(championshipId).subscription?.team?.id;
  const isOver = useChampionship(championshipId)?.status === 'finished';
  const isOffered = useAppSelector(state =>
    selectFeatureFlagValue(state, {flagCode: 'END_OF_TOURNAMENT_SCREEN'}),
  );
  const isShown = isOver && Boolean(isOffered);

  useGetChampionshipResults(() => need(isShown && {championshipId}));
  const results = useAppSelector(state => selectChampionshipResult(state, {championshipId}));
  const {rankings} = useRankings({championshipId, isShown});

  const position =
    findTopThreePlace(results, {userId, teamId}) ??
    getTopThreeUserRanking(rankings, userId)?.position;
  if (!isShown || !position) return null;

  return (
    <Card elevated>
      <ListContent
        style={{paddingHorizontal: EDGE}}
        middleSlot={
          <TextBlock
            title={formatMessage(sharedMessages.congratulationsPrize)}
            subtitle={formatMessage(sharedMessages.viewProgressSummary)}
          />
        }
        rightSlot={<Arrow />}
        onPress={() => navigation.navigate('EndOfTournament', {championshipId, position})}
      />
    </Card>
  );
}
