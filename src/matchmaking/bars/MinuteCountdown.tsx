import {formatTimeParts} from '#/core/time/durations';
import {CountDown} from '#/ui/countdown/CountDown';
import {InlineText} from '#/ui/text/InlineText';

type FormatTime = (minutes: number, seconds: number) => string;

/** Hours count as minutes: 65:00. What is over stands at zero. */
export const createMinutesFormatter =
  (format: FormatTime) =>
  (days: number, hours: number, minutes: number, seconds: number): string =>
    format(Math.max(0, (days * 24 + hours) * 60 + minutes), seconds);

export const formatClock: FormatTime = formatTimeParts;

type Props = {
  /** By the phone's clock, in epoch ms. */
  endTime: number;
  format: FormatTime;
  onFinish?: () => void;
};

/** A countdown in minutes and seconds, to stand within a text. */
export const MinuteCountdown = ({endTime, format, onFinish}: Props) => (
  <CountDown endTime={endTime} onFinish={onFinish}>
    {(...timeParts) => <InlineText>{createMinutesFormatter(format)(...timeParts)}</InlineText>}
  </CountDown>
);
