import {formatTimeParts} from '#/core/time/durations';
import {CountDown} from '#/ui/countdown/CountDown';
import {InlineText} from '#/ui/text/InlineText';

type Format = (minutes: number, seconds: number) => string;

/** Hours count as minutes: 65:00. What is over stands at zero. */
export const inMinutes =
  (format: Format) =>
  (days: number, hours: number, minutes: number, seconds: number): string =>
    format(Math.max(0, (days * 24 + hours) * 60 + minutes), seconds);

export const formatClock: Format = formatTimeParts;

type Props = {
  /** By the phone's clock, in epoch ms. */
  end: number;
  format: Format;
  onFinish?: () => void;
};

/** A countdown in minutes and seconds, to stand within a text. */
export const MinutesLeft = ({end, format, onFinish}: Props) => (
  <CountDown endTime={end} onFinish={onFinish}>
    {(...left) => <InlineText>{inMinutes(format)(...left)}</InlineText>}
  </CountDown>
);
