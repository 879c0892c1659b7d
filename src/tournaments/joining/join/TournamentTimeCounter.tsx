import {useEffect} from 'react';
import {useIntl} from 'react-intl';
import {useHasPassed} from '#/core/hooks/useHasPassed';
import {AFTER_CHANGE} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {toMilliseconds} from '#/core/time/serverOffset';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectSubscriptionEnd} from '#/tournaments/data/championship/selectors';
import type {ByChampionship} from '#/tournaments/data/championship/types';
import {getChampionshipQueue} from '#/tournaments/data/joinQueue/requests';
import {
  selectJoinQueueEntry,
  selectJoinQueueNextMatchingWave,
} from '#/tournaments/data/joinQueue/selectors';
import {CountDown} from '#/ui/countdown/CountDown';
import {themed} from '#/ui/theme/styled';
import {alert} from '#/ui/theme/tokens';
import {Centered} from '../layout';
import {useDeadline} from '../useEntry';
import {closingText, waveText} from './rules';

/** The service names its next wave a moment after the last. */
const WAVE_MS = 1000;

/** How long until teams are matched, for who waits in the queue; else how long one can still join. */
export function TournamentTimeCounter({championshipId}: ByChampionship) {
  const {formatMessage} = useIntl();
  const ids = {championshipId};
  const entry = useAppSelector(state => selectJoinQueueEntry(state, ids));
  const nextWave = useAppSelector(state => selectJoinQueueNextMatchingWave(state, ids));
  const wave = useDeadline(entry && nextWave ? toMilliseconds(nextWave) : undefined);
  const end = useDeadline(useAppSelector(state => selectSubscriptionEnd(state, ids)));

  const dispatch = useAppDispatch();
  const passedWave = useHasPassed(wave && wave + WAVE_MS) ? nextWave : undefined;
  useEffect(() => {
    if (passedWave) void dispatch(getChampionshipQueue({championshipId}, AFTER_CHANGE));
  }, [passedWave, championshipId, dispatch]);

  if (wave) {
    return (
      <CountDown endTime={wave}>
        {(...left) => (
          <Centered weight="bold">
            {formatMessage(sharedMessages.timeLeftForMatching, {value: waveText(...left)})}
          </Centered>
        )}
      </CountDown>
    );
  }
  return (
    <CountDown endTime={end}>
      {(...left) => {
        const text = closingText(...left);
        const [, hours] = left;
        return (
          text && (
            <Centered weight="bold" style={hours < 1 && {color: alert.enabled(themed)}}>
              {text} {formatMessage(sharedMessages.leftToJoin)}
            </Centered>
          )
        );
      }}
    </CountDown>
  );
}
