import { randomUUID } from 'node:crypto';
import type { Socket } from 'node:net';
import type { WebSocket } from 'ws';
import { z } from 'zod';
import type { EditorsHeard } from '../coediting/listening';
import { Refusal, refuse } from '../refusal';
import type { Channels } from './channels';
import { type ClientFrame, channelOf, ended, joinPayload, readFrame, reply, told } from './frames';
import { openLine } from './line';
import { isShowable, type Presence } from './presence';
import type { RecentChanges } from './recentChanges';
import { type HeldRight, showsPeople } from './rights';
import type { Member, Rooms } from './rooms';

export interface Realtime {
  channels: Channels;
  editors: EditorsHeard;
  rooms: Rooms;
  presence: Presence;
  recentChanges: RecentChanges;
  /** What the holder of a token may do on a channel; refuses whoever may not join it. */
  authorise(token: string | null, channel: string): Promise<HeldRight>;
  /** How the others see a person. */
  viewer(userId: string): Promise<{ user_id: string; email: string; name: string }>;
}

const saying = z.object({ event: z.string(), payload: z.unknown() });
const showing = z.object({
  event: z.enum(['track', 'untrack']),
  payload: z.record(z.string(), z.unknown()).optional(),
});
const renewal = z.object({ access_token: z.string().nullable() });

/** Speaks the client library's protocol on one socket, one message after the other. */
export function serveConnection(socket: WebSocket, wire: Socket, realtime: Realtime): void {
  const line = openLine(socket, wire);
  const joined = new Map<string, Member>();
  let work = Promise.resolve();

  const inOrder = (task: () => Promise<void> | void) => {
    work = work.then(task).catch((error) => console.error('[realtime]', error));
  };
  socket.on('message', (data) => inOrder(() => answer(readFrame(data.toString()))));
  socket.on('close', () =>
    inOrder(() => {
      for (const member of joined.values()) member.leave();
    }),
  );
  // The socket closes by itself after an error, but an error that nobody hears ends the process.
  socket.on('error', () => {});

  async function answer(frame: ClientFrame | null): Promise<void> {
    if (frame) await orRefusal(frame, act(frame));
  }

  async function orRefusal(frame: ClientFrame, work: Promise<void>): Promise<void> {
    try {
      await work;
    } catch (error) {
      const refused = error instanceof Refusal || error instanceof z.ZodError;
      if (!refused) console.error(`[realtime] ${frame.event}`, error);
      const reason = error instanceof Refusal ? error.message : 'El pedido no se pudo atender.';
      line.send(reply(frame, 'error', { reason }));
    }
  }

  async function act(frame: ClientFrame): Promise<void> {
    const accept = () => line.send(reply(frame, 'ok'));
    if (frame.event === 'heartbeat') return accept();
    if (frame.event === 'phx_join') return join(frame);

    const member = joined.get(channelOf(frame.topic));
    const isHere = member && (frame.join_ref ?? member.joinRef) === member.joinRef;
    if (frame.event === 'phx_leave') {
      if (isHere) member.leave();
      return accept();
    }
    if (!isHere) return refuse(409, 'Ese canal no está abierto.');
    switch (frame.event) {
      case 'access_token':
        await renew(member, renewal.parse(frame.payload).access_token);
        return accept();
      case 'broadcast': {
        const stored = say(member, saying.parse(frame.payload));
        // What comes next is heard meanwhile.
        void orRefusal(
          frame,
          stored.then(() => (member.wants.receipts ? accept() : undefined)),
        );
        return;
      }
      case 'presence':
        await show(member, showing.parse(frame.payload));
        return accept();
    }
  }

  async function join(frame: ClientFrame): Promise<void> {
    const channel = channelOf(frame.topic);
    joined.get(channel)?.leave('phx_close');
    const { access_token: token = null, config } = joinPayload.parse(frame.payload);
    const member: Member = {
      id: randomUUID(),
      channel,
      joinRef: frame.join_ref ?? frame.ref ?? '',
      token,
      right: await realtime.authorise(token, channel),
      wants: {
        itself: config.broadcast.self,
        receipts: config.broadcast.ack,
        presence: config.presence.enabled,
      },
      presenceKey: config.presence.key || randomUUID(),
      tell: (text) => line.send(text),
      leave(farewell) {
        if (joined.get(channel) !== member) return;
        joined.delete(channel);
        realtime.rooms.leave(member);
        realtime.presence.show(member, null);
        if (farewell) line.send(ended(channel, member.joinRef, farewell));
      },
    };
    line.welcome();
    joined.set(channel, member);
    realtime.rooms.enter(member);
    line.send(reply(frame, 'ok'));
    for (const payload of realtime.recentChanges.told(channel, config.broadcast.replay?.since)) {
      line.send(told(channel, 'broadcast', { type: 'broadcast', event: 'cambio', payload }));
    }
    if (!member.wants.presence) return;
    // From the state a page that comes back learns who left, from the joins what the others show now.
    const there = realtime.presence.state(channel);
    line.send(told(channel, 'presence_state', there));
    line.send(told(channel, 'presence_diff', { joins: there, leaves: {} }));
  }

  async function renew(member: Member, token: string | null): Promise<void> {
    member.token = token;
    try {
      member.right = await realtime.authorise(token, member.channel);
    } catch (error) {
      member.leave('phx_error');
      throw error;
    }
  }

  /** Settles once stored is what has to be. */
  function say(
    { id, channel, right }: Member,
    { event, payload }: z.infer<typeof saying>,
  ): Promise<void> {
    if (!right.says(event)) refuse(403, 'No podés escribir en ese canal.');
    realtime.channels.broadcast(channel, event, payload, id);
    return realtime.editors.hear(channel, event, payload, { id, userId: right.userId });
  }

  async function show(member: Member, { event, payload }: z.infer<typeof showing>): Promise<void> {
    const { right, channel } = member;
    if (!right.presence) refuse(403, 'Ese canal no muestra quién está.');
    if (event === 'untrack') return realtime.presence.show(member, null);
    if (payload && !isShowable(payload)) refuse(400, 'Eso es demasiado para mostrar quién está.');
    // Who somebody is, their page doesn't decide.
    const viewer = showsPeople(channel) ? await realtime.viewer(right.userId) : {};
    if (joined.get(channel) === member) {
      realtime.presence.show(member, { ...payload, ...viewer });
    }
  }
}
