import {useEffect} from 'react';
import {useIntl} from 'react-intl';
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
import {useDeadlineOnDevice} from '../useTournamentEntry';
import {closingText, waveText} from './rules';

/** The service names its next wave a moment after the last. */
const WAVE_MS = 1000;

/** How long until teams are matched, for who waits in the queue; else how long one can still join. */
export function TournamentTimeCounter({championshipId}: WithChampionshipId) {
  const {formatMessage} = useIntl();
  const ids = {championshipId};
  const entry = useAppSelector(state => selectJoinQueueEntry(state, ids));
  const nextWave = useAppSelector(state => selectJoinQueueNextMatchingWave(state, ids));
  const wave = useDeadlineOnDevice(entry && nextWave ? toMilliseconds(nextWave) : undefined);
  const end = useDeadlineOnDevice(useAppSelector(state => selectSubscriptionEnd(state, ids)));

  const dispatch = useAppDispatch();
  const passedWave = useHasTimePassed(wave && wave + WAVE_MS) ? nextWave : undefined;
  useEffect(() => {
    if (passedWave) void dispatch(getChampionshipQueue({championshipId}, REFETCH_AFTER_CHANGE));
  }, [passedWave, championshipId, dispatch]);

  if (wave) {
    return (
      <CountDown endTime={wave}>
        {(...left) => (
          <CenteredText weight="bold">
            {formatMessage(sharedMessages.timeLeftForMatching, {value: waveText(...left)})}
          </CenteredText>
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
            <CenteredText weight="bold" style={hours < 1 && {color: alert.enabled(themeProps)}}>
              {text} {formatMessage(sharedMessages.leftToJoin)}
            </CenteredText>
          )
        );
      }}
    </CountDown>
  );
}
