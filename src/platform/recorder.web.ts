let lastRequest: Promise<unknown> = Promise.resolve();

/**
 * Records data in the sandbox, where tests can check it. On phones, an SDK receives this data
 * instead.
 */
export function recordForTests(kind: string, data: unknown): void {
  const send = () =>
    fetch(`${process.env.ZELVAN_API_BASE_URL}/sandbox/records/${kind}`, {
      method: 'POST',
      headers: {'Content-Type': 'application/json'},
      body: JSON.stringify(data),
    });
  lastRequest = lastRequest.then(send).catch(() => undefined);
}
