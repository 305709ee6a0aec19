import type { TestPerson, TestServer } from './server';

/** Calls a function that tells its answer as events, and waits for the last one. */
export async function eventsOf(
  server: TestServer,
  { token }: TestPerson,
  name: string,
  input: object,
): Promise<{ status: number; events: Record<string, unknown>[]; isWhole: boolean }> {
  const response = await fetch(`${server.url}/functions/v1/${name}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: JSON.stringify(input),
  });
  const payloads = (await response.text())
    .split('\n')
    .filter((line) => line.startsWith('data: '))
    .map((line) => line.slice('data: '.length));
  return {
    status: response.status,
    events: payloads.filter((payload) => payload !== '[DONE]').map((each) => JSON.parse(each)),
    isWhole: payloads.at(-1) === '[DONE]',
  };
}
