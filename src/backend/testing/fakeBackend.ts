import { vi } from 'vitest';

export type Call = {
  name: string;
  method: string;
  token: string | null;
  body: Record<string, unknown>;
};
export type Answer = { status?: number; body?: unknown };
type Answers = Record<string, (call: Call) => Answer | Promise<Answer>>;

/** Stands in for the network. Answers by function name, "*" for all others, else 404. */
export function fakeBackend(answers: Answers) {
  const calls: Call[] = [];
  vi.stubGlobal('fetch', async (address: string, init: RequestInit = {}) => {
    const url = new URL(address);
    const call = {
      name: url.pathname.split('/').at(-1) ?? '',
      method: init.method ?? 'GET',
      token: new Headers(init.headers).get('Authorization')?.replace('Bearer ', '') ?? null,
      body: fieldsOf(init.body) ?? Object.fromEntries(url.searchParams),
    };
    calls.push(call);
    const answer = answers[call.name] ?? answers['*'];
    const { status = 200, body = {} } = answer ? await answer(call) : { status: 404 };
    return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status });
  });
  return { calls, names: () => calls.map(({ name }) => name) };
}

/** Files are sent as they are, and have none. */
const fieldsOf = (body: unknown) => (typeof body === 'string' ? JSON.parse(body) : undefined);

/** A token that runs out in so many seconds. */
export function tokenFor(seconds: number, claims: object = {}): string {
  const exp = Math.floor(Date.now() / 1000) + seconds;
  const payload = Buffer.from(JSON.stringify({ exp, ...claims })).toString('base64url');
  return `head.${payload}.signature`;
}
