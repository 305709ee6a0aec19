import { randomUUID } from 'node:crypto';
import { signAccessToken } from '../auth/accessTokens';
import { sql } from '../database/sql';
import type { RunningServer } from '../start';

export interface Reply {
  status: number;
  // biome-ignore lint/suspicious/noExplicitAny: tests read whatever fields a function answers with.
  body: any;
}

export interface TestPerson {
  id: string;
  email: string;
  token: string;
  /** Calls a named function as this person. */
  call(name: string, input?: Record<string, unknown>, method?: string): Promise<Reply>;
}

/** Calls named functions of the server at an address. */
export const callOn =
  (url: string) =>
  async (
    name: string,
    input: Record<string, unknown> = {},
    method = 'POST',
    token?: string,
  ): Promise<Reply> => {
    const asQuery =
      method === 'GET' ? `?${new URLSearchParams(input as Record<string, string>)}` : '';
    const response = await fetch(`${url}/functions/v1/${name}${asQuery}`, {
      method,
      headers: {
        ...(token ? { authorization: `Bearer ${token}` } : {}),
        ...(method === 'GET' ? {} : { 'content-type': 'application/json' }),
      },
      ...(method === 'GET' ? {} : { body: JSON.stringify(input) }),
    });
    return { status: response.status, body: await response.json() };
  };

/** A confirmed, signed-in person, made without the road through the mail. */
export async function makePerson(
  { services, url }: RunningServer,
  name = 'ana',
): Promise<TestPerson> {
  const { db } = services;
  const email = `${name}-${randomUUID().slice(0, 8)}@example.com`;
  const { id } = await db.one<{ id: string }>(sql`
    insert into users (email, confirmed_at) values (${email}, now()) returning id`);
  await db.run(sql`insert into profiles (user_id, full_name) values (${id}, ${name})`);
  const session = await db.one<{ id: string }>(sql`
    insert into sessions (user_id, kind) values (${id}, 'app') returning id`);
  const token = await signAccessToken(services, { userId: id, sessionId: session.id, email });
  const call = callOn(url);
  return { id, email, token, call: (fn, input, method) => call(fn, input, method, token) };
}
