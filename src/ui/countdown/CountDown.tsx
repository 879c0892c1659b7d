import {Duration} from 'luxon';
import {type ReactNode, useEffect, useEffectEvent, useMemo, useReducer} from 'react';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

type Parts = [days: number, hours: number, minutes: number, seconds: number];

type Props = {
  /** In epoch ms. */
  endTime?: number;
  /** In ms from now; counts only without an `endTime`. */
  timeLeft?: number;
  interval?: number;
  children?: (...parts: Parts) => ReactNode;
  /** A duration pattern of the date library, in place of `children`. */
  format?: string;
  onTick?: (...parts: Parts) => void;
  onFinish?: () => void;
  onUnmount?: () => void;
};

const {ONE_DAY, ONE_HOUR, ONE_MINUTE, ONE_SECOND} = IN_MILLISECONDS;

/** Whole units, negative ones once the time has passed; seconds stop at 0. */
function splitDuration(ms: number): Parts {
  // Adding 0 turns a negative zero into the plain one.
  const days = Math.trunc(ms / ONE_DAY) + 0;
  const hours = Math.trunc((ms % ONE_DAY) / ONE_HOUR) + 0;
  const minutes = Math.trunc((ms % ONE_HOUR) / ONE_MINUTE) + 0;
  return [days, hours, minutes, Math.max(Math.trunc((ms % ONE_MINUTE) / ONE_SECOND), 0) + 0];
}

/** Hands what is left until a moment to a drawing function, at every tick. */
export function CountDown({
  endTime,
  timeLeft,
  interval = 1000,
  children,
  format,
  onTick,
  onFinish,
  onUnmount,
}: Props) {
  'use no memo'; // The clock is read at every redraw; the compiler would keep the first reading.
  // What is left counts from the moment it was given.
  const end = useMemo(
    () => endTime || (timeLeft ? clientTimeNow() + Math.max(timeLeft, 0) : undefined),
    [endTime, timeLeft],
  );
  const [, forceUpdate] = useReducer((ticks: number) => ticks + 1, 0);

  /** Whether the time goes on. */
  const tick = useEffectEvent((): boolean => {
    const parts = splitDuration((end ?? 0) - clientTimeNow());
    forceUpdate();
    const isRunning = parts.some(part => part > 0);
    if (isRunning) onTick?.(...parts);
    else onFinish?.();
    return isRunning;
  });
  useEffect(() => {
    if (end === undefined) return;
    const timer = setInterval(() => {
      if (!tick()) clearInterval(timer);
    }, interval);
    return () => clearInterval(timer);
  }, [end, interval]);

  const handleUnmount = useEffectEvent(() => onUnmount?.());
  useEffect(() => () => handleUnmount(), []);

  if (end === undefined) return null;
  const parts = splitDuration(end - clientTimeNow());
  if (!format) return children?.(...parts);
  const [days, hours, minutes, seconds] = parts;
  return Duration.fromObject({days, hours, minutes, seconds}).toFormat(format);
}
