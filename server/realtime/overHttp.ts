import { z } from 'zod';
import { bearerOf, identify } from '../auth/identify';
import { jsonOf } from '../json';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { channelRight } from './rights';

const sent = z.object({
  messages: z.array(z.object({ topic: z.string(), event: z.string(), payload: z.unknown() })),
});

/** Broadcasts of a client whose channel isn't open (yet). All of them go out, or none. */
export async function broadcastOverHttp(services: Services, request: Request): Promise<Response> {
  const { db, channels, editors } = services;
  const { id } = await identify(services, bearerOf(request));
  const { data } = sent.safeParse(await jsonOf(request));
  if (!data) return refuse(400, 'Faltan los mensajes.');
  for (const { topic, event } of data.messages) {
    const right = await channelRight(topic, { db, userId: id });
    if (!right.says(event)) refuse(403, 'No podés escribir en ese canal.');
  }
  for (const { topic, event, payload } of data.messages) {
    channels.broadcast(topic, event, payload);
    await editors.hear(topic, event, payload, { id, userId: id });
  }
  return Response.json({ success: true }, { status: 202 });
}
