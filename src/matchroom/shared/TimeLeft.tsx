import {formatTimeParts} from '#/core/time/durations';
import {CountDown} from '#/ui/countdown/CountDown';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {primary, white} from '#/ui/theme/tokens';

const Digits = styled(Heading).attrs({size: 6})<{
  $isMuted: boolean;
}>`
  font-variant: tabular-nums;
  color: ${({$isMuted, ...props}) => ($isMuted ? white.mediumEmphasis : primary.enabled)(props)};
`;

interface Props {
  /** By the phone's clock, in epoch ms. */
  endTime: number;
  /** For those who have nothing to do in that time. */
  isMuted?: boolean;
}

/** Shows hours only while there are any. */
export const TimeLeft = ({endTime, isMuted = false}: Props) => (
  <Digits $isMuted={isMuted}>
    <CountDown endTime={endTime}>
      {(_days, hours, minutes, seconds) =>
        hours > 0 ? formatTimeParts(hours, minutes, seconds) : formatTimeParts(minutes, seconds)
      }
    </CountDown>
  </Digits>
);
