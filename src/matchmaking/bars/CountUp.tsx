import {type ReactNode, useEffect, useEffectEvent, useState} from 'react';
import {clientTimeNow} from '#/core/time/clock';
import {TimeDuration} from '#/core/time/durations';

type Props = {
  /**
   * When the count began, in epoch milliseconds. Later changes are ignored. If the value is invalid
   * or in the future, the count starts at zero.
   */
  startFrom?: number;
  interval?: number;
  /** Stops the count this many milliseconds after the component was mounted. */
  maxValue?: number;
  onFinish?: () => void;
  children: (days: number, hours: number, minutes: number, seconds: number) => ReactNode;
};

/** Counts up from `startFrom`. Each tick reads the clock, so late timers don't delay the count. */
export function CountUp({startFrom, interval = 1000, maxValue, onFinish, children}: Props) {
  const [start] = useState(() => {
    const now = clientTimeNow();
    return {now, initialElapsedMs: startFrom && startFrom < now ? now - startFrom : 0};
  });
  const [elapsedMs, setElapsedMs] = useState(0);
  const isFinished = maxValue !== undefined && elapsedMs > maxValue;

  const handleFinish = useEffectEvent(() => onFinish?.());
  useEffect(() => {
    if (isFinished) {
      handleFinish();
      return;
    }
    const timer = setInterval(() => setElapsedMs(clientTimeNow() - start.now), interval);
    return () => clearInterval(timer);
  }, [isFinished, start, interval]);

  const duration = new TimeDuration(start.initialElapsedMs + (isFinished ? maxValue : elapsedMs));
  return children(duration.days, duration.hours, duration.minutes, duration.getSeconds());
}
