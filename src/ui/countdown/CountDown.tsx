import {Duration} from 'luxon';
import {type ReactNode, useEffect, useEffectEvent, useMemo, useReducer} from 'react';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';

type Parts = [days: number, hours: number, minutes: number, seconds: number];

type Props = {
  /** A timestamp in ms. */
  endTime?: number;
  /** The remaining time in ms. Ignored if there is an `endTime`. */
  timeLeft?: number;
  interval?: number;
  children?: (...parts: Parts) => ReactNode;
  /** A Luxon duration format such as "hh:mm:ss", used instead of `children`. */
  format?: string;
  onTick?: (...parts: Parts) => void;
  onFinish?: () => void;
  onUnmount?: () => void;
};

const {ONE_DAY, ONE_HOUR, ONE_MINUTE, ONE_SECOND} = IN_MILLISECONDS;

/**
 * Splits a duration into whole units. After the end of the countdown, all units except the seconds
 * can be negative.
 */
function splitDuration(ms: number): Parts {
  // Adding 0 converts -0 to 0, because a number formatter would write "-0".
  const days = Math.trunc(ms / ONE_DAY) + 0;
  const hours = Math.trunc((ms % ONE_DAY) / ONE_HOUR) + 0;
  const minutes = Math.trunc((ms % ONE_HOUR) / ONE_MINUTE) + 0;
  return [days, hours, minutes, Math.max(Math.trunc((ms % ONE_MINUTE) / ONE_SECOND), 0) + 0];
}

/** Renders the remaining time with `children` or `format`. Updates it every `interval` ms. */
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
  'use no memo'; // Every render reads the current time, which React Compiler would cache.
  // Calculate the end time only when `timeLeft` changes. Otherwise every render would restart the
  // countdown.
  const end = useMemo(
    () => endTime || (timeLeft ? clientTimeNow() + Math.max(timeLeft, 0) : undefined),
    [endTime, timeLeft],
  );
  const [, forceUpdate] = useReducer((ticks: number) => ticks + 1, 0);

  /** Updates the countdown and returns whether there is time left. */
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
