import {formatTimeParts} from '#/core/time/durations';
import {CountDown} from '#/ui/countdown/CountDown';
import {InlineText} from '#/ui/text/InlineText';

type FormatTime = (minutes: number, seconds: number) => string;

/**
 * Adapts a format for minutes and seconds to `CountDown` and `CountUp`. Longer times are shown in
 * minutes, such as "65:00", and negative times as zero.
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
