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
  /** In epoch milliseconds, according to the phone's clock. */
  endTime: number;
  /** Makes the time less prominent for users who don't have to do anything before it ends. */
  isMuted?: boolean;
}

/** A countdown that shows hours only if at least one is left. */
export const TimeLeft = ({endTime, isMuted = false}: Props) => (
  <Digits $isMuted={isMuted}>
    <CountDown endTime={endTime}>
      {(_days, hours, minutes, seconds) =>
        hours > 0 ? formatTimeParts(hours, minutes, seconds) : formatTimeParts(minutes, seconds)
      }
    </CountDown>
  </Digits>
);
