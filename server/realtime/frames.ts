import { z } from 'zod';
import { parseJson } from '../json';

/** What an answer repeats, so it is short. */
const repeated = z.string().max(200);

/** One message of the client library's protocol, in its form 1.0.0: plain JSON. */
const clientFrame = z.object({
  topic: repeated,
  event: z.string(),
  payload: z.record(z.string(), z.unknown()).catch({}),
  ref: repeated.nullish(),
  join_ref: repeated.nullish(),
});

export type ClientFrame = z.infer<typeof clientFrame>;

/** The client library keeps records by this name in an object, which has some names already. */
const presenceKey = repeated.refine((name) => !(name in {}));

export const joinPayload = z.object({
  access_token: z.string().nullish(),
  config: z
    .object({
      broadcast: z.object({
        self: z.boolean().catch(false),
        ack: z.boolean().catch(false),
        /** Counts back from now, in milliseconds: the clocks of page and server may differ. */
        replay: z.object({ since: z.number() }).optional().catch(undefined),
      }),
      presence: z.object({ key: presenceKey.catch(''), enabled: z.boolean().catch(false) }),
    })
    .catch({ broadcast: { self: false, ack: false }, presence: { key: '', enabled: false } }),
});

export function readFrame(text: string): ClientFrame | null {
  try {
    return clientFrame.parse(parseJson(text));
  } catch {
    return null;
  }
}

/** The client library calls a channel "realtime:" and its name. */
const TOPIC = /^realtime:/;

export function channelOf(topic: string): string {
  return topic.replace(TOPIC, '');
}

export function topicOf(channel: string): string {
  return `realtime:${channel}`;
}

/** Something that everybody on the channel is told. */
export function told(channel: string, event: string, payload: object): string {
  return JSON.stringify({ topic: topicOf(channel), event, payload, ref: null });
}

export function reply(
  { topic, ref, join_ref }: Pick<ClientFrame, 'topic' | 'ref' | 'join_ref'>,
  status: 'ok' | 'error',
  response: object = {},
): string {
  return JSON.stringify({
    topic,
    event: 'phx_reply',
    payload: { status, response },
    ref,
    join_ref,
  });
}

/** Ends a join from this side. After 'phx_error' the client tries again by itself, after 'phx_close' it doesn't. */
export function ended(channel: string, joinRef: string, event: 'phx_error' | 'phx_close'): string {
  return JSON.stringify({
    topic: topicOf(channel),
    event,
    payload: {},
    ref: joinRef,
    join_ref: joinRef,
  });
}
