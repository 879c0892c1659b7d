import {useEffect, useEffectEvent, useState} from 'react';
import {clientTimeNow} from '#/core/time/clock';
import {TimeDuration} from '#/core/time/durations';

type Options = {
  /** In epoch ms. */
  endTime?: number;
  /** In ms from now; counts only without an `endTime`. */
  timeLeft?: number;
  interval?: number;
  onFinish?: () => void;
};

/**
 * What is left until a moment, counted down to zeros. The moment is taken once: for another one,
 * give the view another key.
 */
export function useCountdown({endTime, timeLeft = 0, interval = 1000, onFinish}: Options) {
  const [start] = useState(() => {
    const now = clientTimeNow();
    return {end: endTime ?? now + timeLeft, left: endTime === undefined ? timeLeft : endTime - now};
  });
  const [left, setLeft] = useState(start.left);
  const isOver = left <= 0;

  const finish = useEffectEvent(() => onFinish?.());
  useEffect(() => {
    if (isOver) {
      finish();
      return;
    }
    const timer = setInterval(() => setLeft(start.end - clientTimeNow()), interval);
    return () => clearInterval(timer);
  }, [isOver, start, interval]);

  const duration = new TimeDuration(Math.max(left, 0));
  return {
    days: duration.getDays(),
    hrs: duration.getHours(),
    mins: duration.getMinutes(),
    secs: duration.getSeconds(),
  };
}
