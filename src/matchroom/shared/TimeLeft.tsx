import {formatTimeParts} from '#/core/time/durations';
import {CountDown} from '#/ui/countdown/CountDown';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {primary, white} from '#/ui/theme/tokens';

const Digits = styled(Heading).attrs({size: 6})<{
  $isCalm: boolean;
}>`
  font-variant: tabular-nums;
  color: ${({$isCalm, ...props}) => ($isCalm ? white.mediumEmphasis : primary.enabled)(props)};
`;

interface Props {
  /** By the phone's clock, in epoch ms. */
  end: number;
  /** For those who have nothing to do in that time. */
  isCalm?: boolean;
}

/** Shows hours only while there are any. */
export const TimeLeft = ({end, isCalm = false}: Props) => (
  <Digits $isCalm={isCalm}>
    <CountDown endTime={end}>
      {(_days, hours, minutes, seconds) =>
        hours > 0 ? formatTimeParts(hours, minutes, seconds) : formatTimeParts(minutes, seconds)
      }
    </CountDown>
  </Digits>
);
