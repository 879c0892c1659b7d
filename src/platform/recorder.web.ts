let lastRequest: Promise<unknown> = Promise.resolve();

/** Sends data to the sandbox that an SDK would have sent on a phone, so that tests can check it. */
export function recordForTests(kind: string, data: unknown): void {
  const send = () =>
    fetch(`${process.env.ZELVAN_API_BASE_URL}/sandbox/records/${kind}`, {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body: JSON.stringify(data),
    });
  lastRequest = lastRequest.then(send).catch(() => undefined);
}
