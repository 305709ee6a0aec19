import { createClient, type RealtimeChannel, type SupabaseClient } from '@supabase/supabase-js';
import WebSocket from 'ws';
import type { TestPerson, TestServer } from './server';

/** The library that the application uses, on a socket of its own, with nobody signed in. */
export function openClient(server: TestServer): SupabaseClient {
  return createClient(server.url, server.services.secrets.anonymousKey, {
    auth: { persistSession: false, autoRefreshToken: false, detectSessionInUrl: false },
    // biome-ignore lint/suspicious/noExplicitAny: the library types the browser's socket only.
    realtime: { vsn: '1.0.0', transport: WebSocket as any },
  });
}

/** One open page of a person. */
export async function openPage(
  server: TestServer,
  { token }: Pick<TestPerson, 'token'>,
): Promise<SupabaseClient> {
  const client = openClient(server);
  await client.realtime.setAuth(token);
  return client;
}

/** The status that the library reports first: "SUBSCRIBED" or "CHANNEL_ERROR". */
export function subscribed(channel: RealtimeChannel): Promise<string> {
  return new Promise((resolve) => channel.subscribe((status) => resolve(status)));
}

export interface Heard {
  event: string;
  payload: unknown;
}

/** Everything that a page hears on a channel, once it has joined. */
export async function listenTo(page: SupabaseClient, name: string): Promise<Heard[]> {
  const heard: Heard[] = [];
  const channel = page.channel(name, { config: { private: true } });
  channel.on('broadcast', { event: '*' }, ({ event, payload }) => heard.push({ event, payload }));
  const status = await subscribed(channel);
  if (status !== 'SUBSCRIBED') throw new Error(`${name}: ${status}`);
  return heard;
}
