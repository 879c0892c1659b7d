import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import Panel from '#/ui/surfaces/Panel';
import {canStillEnter} from '../join/rules';
import {Block} from '../layout';
import {useEntry} from '../useEntry';
import {useScreening} from './useScreening';

/** How far the user and their team have come with the screening. */
export function JoinScreeningInfo({championshipId}: ByChampionship) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  const {championship, subscription} = useEntry(championshipId);
  const {screeningId, progress} = useScreening(championshipId);
  if (!subscription || !screeningId || !championship?.screening?.enabled) return null;

  const isDone = Boolean(progress?.completed);
  const members = subscription.team?.members?.length ?? 0;
  const waitsForTeam =
    isDone && members > 1 && members !== subscription.screeningsCompleted?.length;
  if ((!isDone || waitsForTeam) && !canStillEnter(championship.status)) return null;
  return (
    <Block>
      {waitsForTeam ? (
        <Panel title={formatMessage(sharedMessages.teamNotCompletedScreening)} />
      ) : (
        <Panel
          compact
          variant={isDone ? 'success' : 'default'}
          title={formatMessage(
            isDone ? sharedMessages.joinScreeningDone : sharedMessages.joinScreeningNotification,
          )}
          buttonVariant="filled"
          buttonTitle={formatMessage(isDone ? sharedMessages.view : sharedMessages.complete)}
          onActionPress={() =>
            navigation.navigate('JoinScreeningSteps', {championshipId, isViewOnly: isDone})
          }
        />
      )}
    </Block>
  );
}
