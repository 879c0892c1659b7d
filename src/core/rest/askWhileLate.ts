import {currentSession} from '#/core/store/session';

const FIRST_WAIT_MS = 5000;

/**
 * For a call on which a found match waits, and that may be sent twice. One that hangs can't be told
 * from a slow one, so none is given up: others go out beside it, ever less often, and the first
 * answer counts.
 */
export function askWhileLate<T>(send: () => Promise<T>): Promise<T> {
  const session = currentSession();
  let next: ReturnType<typeof setTimeout>;
  return new Promise((resolve, reject) => {
    const ask = (wait: number) => {
      next = setTimeout(() => session === currentSession() && ask(wait * 2), wait);
      send()
        .then(resolve, reject)
        .finally(() => clearTimeout(next));
    };
    ask(FIRST_WAIT_MS);
  });
}
