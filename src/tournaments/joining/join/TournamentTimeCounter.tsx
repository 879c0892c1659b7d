import {useEffect} from 'react';
import {useIntl} from 'react-intl';
import {useDeadlineOnDevice} from '#/core/hooks/useDeadlineOnDevice';
import {useHasTimePassed} from '#/core/hooks/useHasTimePassed';
import {REFETCH_AFTER_CHANGE} from '#/core/requests/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {toMilliseconds} from '#/core/time/serverOffset';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectSubscriptionEnd} from '#/tournaments/data/championship/selectors';
import type {WithChampionshipId} from '#/tournaments/data/championship/types';
import {getChampionshipQueue} from '#/tournaments/data/joinQueue/requests';
import {
  selectJoinQueueEntry,
  selectJoinQueueNextMatchingWave,
} from '#/tournaments/data/joinQueue/selectors';
import {CountDown} from '#/ui/countdown/CountDown';
import {themeProps} from '#/ui/theme/styled';
import {alert} from '#/ui/theme/tokens';
import {CenteredText} from '../layout';
import {formatJoinCountdown, formatWaveCountdown} from './rules';

/**
 * The server forms teams from all queued players at certain times, called waves. After a wave, wait
 * this long before requesting the time of the next wave, because the server doesn't publish it at
 * once.
 */
const NEXT_WAVE_DELAY_MS = 1000;

/**
 * Shows a countdown. For players who queue for teammates, it ends when the server forms the next
 * teams. For everyone else, it ends when the tournament can no longer be joined.
 */
export function TournamentTimeCounter({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const args = {championshipId};
  const entry = useAppSelector(state => selectJoinQueueEntry(state, args));
  const nextWave = useAppSelector(state => selectJoinQueueNextMatchingWave(state, args));
  const waveTime = useDeadlineOnDevice(entry && nextWave ? toMilliseconds(nextWave) : undefined);
  const joinEndTime = useDeadlineOnDevice(
    useAppSelector(state => selectSubscriptionEnd(state, args)),
  );

  const dispatch = useAppDispatch();
  const passedWave = useHasTimePassed(waveTime && waveTime + NEXT_WAVE_DELAY_MS)
    ? nextWave
    : undefined;
  useEffect(() => {
    if (passedWave) void dispatch(getChampionshipQueue({championshipId}, REFETCH_AFTER_CHANGE));
  }, [passedWave, championshipId, dispatch]);

  if (waveTime) {
    return (
      <CountDown endTime={waveTime}>
        {(...timeLeft) => (
          <CenteredText weight="bold">
            {formatMessage(sharedMessages.timeLeftForMatching, {
              value: formatWaveCountdown(...timeLeft),
            })}
          </CenteredText>
        )}
      </CountDown>
    );
  }
  return (
    <CountDown endTime={joinEndTime}>
      {(...timeLeft) => {
        const text = formatJoinCountdown(...timeLeft);
        const [, hours] = timeLeft;
        return (
          text && (
            <CenteredText weight="bold" style={hours < 1 && {color: alert.enabled(themeProps)}}>
              {text} {formatMessage(sharedMessages.leftToJoin)}
            </CenteredText>
          )
        );
      }}
    </CountDown>
  );
}
