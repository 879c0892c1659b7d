import {type ReactNode, useEffect, useEffectEvent, useState} from 'react';
import {clientTimeNow} from '#/core/time/clock';
import {TimeDuration} from '#/core/time/durations';

type Props = {
  /** In epoch ms. Taken once; a start that is still to come, or can't be read, is now. */
  startFrom?: number;
  interval?: number;
  /** In ms that are counted here; there the count ends. */
  maxValue?: number;
  onFinish?: () => void;
  children: (days: number, hours: number, minutes: number, seconds: number) => ReactNode;
};

/** Counts on from a moment. It follows the clock, however late its timer fires. */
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
