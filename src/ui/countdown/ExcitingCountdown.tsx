import {precisionFix} from '#/core/time/durations';
import Text from '#/ui/text/Text';
import {useCountdown} from './useCountdown';

type Props = {
  endDate: string | number | Date;
  /** `compact` shows at most two units, and `default` at most three. */
  type?: 'compact' | 'default';
  onFinish?: () => void;
};

/** Shows the remaining time in its largest units: 05M 09S, 03H 05M 09S, 12D 03H 05M or 45D. */
export function ExcitingCountdown({endDate, ...props}: Props) {
  const end = new Date(endDate).getTime();
  // A new end time changes the key, which restarts the countdown. Without the key, `useCountdown`
  // would ignore the new end time.
  return <CountdownUnits key={end} end={end} {...props} />;
}

/** Shows the largest units. `precisionFix` pads each number to two digits. */
function CountdownUnits({end, type, onFinish}: Omit<Props, 'endDate'> & {end: number}) {
  const {days, hrs, mins, secs} = useCountdown({endTime: end, onFinish});
  const dayText = `${precisionFix(days)}D`;
  const hourText = `${precisionFix(hrs)}H`;
  const minuteText = `${precisionFix(mins)}M`;
  const secondText = `${precisionFix(secs)}S`;
  const isCompact = type === 'compact';
  const getVisibleUnits = () => {
    if (days >= 30) return [dayText];
    if (days > 0) return isCompact ? [dayText, hourText] : [dayText, hourText, minuteText];
    if (hrs > 0) return isCompact ? [hourText, minuteText] : [hourText, minuteText, secondText];
    return [minuteText, secondText];
  };
  return <Text>{getVisibleUnits().join(' ')}</Text>;
}
