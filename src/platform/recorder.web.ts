let lastRequest: Promise<unknown> = Promise.resolve();

/** Hands the sandbox, in order, what an SDK of a phone would have sent, so that a test can read it. */
export function recordForTests(kind: string, data: unknown): void {
  const send = () =>
    fetch(`${process.env.ZELVAN_API_BASE_URL}/sandbox/records/${kind}`, {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body: JSON.stringify(data),
    });
  lastRequest = lastRequest.then(send).catch(() => undefined);
}
