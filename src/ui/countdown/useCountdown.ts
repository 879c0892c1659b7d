import {useEffect, useEffectEvent, useState} from 'react';
import {clientTimeNow} from '#/core/time/clock';
import {TimeDuration} from '#/core/time/durations';

type Options = {
  /** A timestamp in ms. */
  endTime?: number;
  /** The remaining time in ms. Ignored if there is an `endTime`. */
  timeLeft?: number;
  interval?: number;
  onFinish?: () => void;
};

/**
 * Returns the remaining time, which stops at zero. Changes of `endTime` and `timeLeft` are ignored,
 * so give the component a new `key` to restart the countdown.
 */
export function useCountdown({endTime, timeLeft = 0, interval = 1000, onFinish}: Options) {
  const [initial] = useState(() => {
    const now = clientTimeNow();
    return {
      end: endTime ?? now + timeLeft,
      remaining: endTime === undefined ? timeLeft : endTime - now,
    };
  });
  const [remaining, setRemaining] = useState(initial.remaining);
  const isOver = remaining <= 0;

  const handleFinish = useEffectEvent(() => onFinish?.());
  useEffect(() => {
    if (isOver) {
      handleFinish();
      return;
    }
    const timer = setInterval(() => setRemaining(initial.end - clientTimeNow()), interval);
    return () => clearInterval(timer);
  }, [isOver, initial, interval]);

  const duration = new TimeDuration(Math.max(remaining, 0));
  return {
    days: duration.getDays(),
    hrs: duration.getHours(),
    mins: duration.getMinutes(),
    secs: duration.getSeconds(),
  };
}
