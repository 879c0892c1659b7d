import {formatTimeParts} from '#/core/time/durations';
import {CountDown} from '#/ui/countdown/CountDown';
import {InlineText} from '#/ui/text/InlineText';

type FormatTime = (minutes: number, seconds: number) => string;

/**
 * Creates a render function for `CountDown` or `CountUp` that shows only minutes and seconds. Hours
 * are converted to minutes, such as "65:00". Negative times are shown as zero.
 */
export const createMinutesFormatter =
  (format: FormatTime) =>
  (days: number, hours: number, minutes: number, seconds: number): string =>
    format(Math.max(0, (days * 24 + hours) * 60 + minutes), seconds);

export const formatClock: FormatTime = formatTimeParts;

type Props = {
  /** In epoch milliseconds, according to the phone's clock. */
  endTime: number;
  format: FormatTime;
  onFinish?: () => void;
};

/** A countdown in minutes and seconds that can be nested inside other text. */
export const MinuteCountdown = ({endTime, format, onFinish}: Props) => (
  <CountDown endTime={endTime} onFinish={onFinish}>
    {(...timeParts) => <InlineText>{createMinutesFormatter(format)(...timeParts)}</InlineText>}
  </CountDown>
);
