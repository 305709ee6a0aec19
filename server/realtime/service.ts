import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';
import { identify } from '../auth/identify';
import { sql } from '../database/sql';
import { Refusal } from '../refusal';
import { type Repeated, repeat } from '../repeat';
import type { Services } from '../services';
import { type Realtime, serveConnection } from './connection';
import { told } from './frames';
import { confirm } from './receipts';
import { createRecentChanges } from './recentChanges';
import { channelRight } from './rights';
import { createRooms, type Member } from './rooms';

/** A canvas or a transcript travels whole. */
const MAX_MESSAGE = 16 * 1024 * 1024;
const PING_EVERY = 30_000;

/** Answers the application's websocket until it is closed. */
export function startRealtime(server: Server, services: Services): { close(): Promise<void> } {
  const { channels, db, editors, presence, settings } = services;
  const rooms = createRooms();
  const recentChanges = createRecentChanges();
  const stopFollowing = presence.follow((channel, diff) => {
    const text = told(channel, 'presence_diff', diff);
    for (const member of rooms.in(channel)) if (member.wants.presence) member.tell(text);
  });
  const stopListening = channels.listen((channel, event, payload, sender) => {
    if (event === 'shares-changed') void checkNow(realtime, channel);
    recentChanges.keep(channel, payload);
    const members = [...rooms.in(channel)];
    if (members.length === 0) return;
    const text = told(channel, 'broadcast', { type: 'broadcast', event, payload });
    for (const member of members) {
      if (member.id !== sender || member.wants.itself) member.tell(text);
    }
    confirm(channels, channel, payload);
  });
  const realtime: Realtime = {
    channels,
    editors,
    rooms,
    presence,
    recentChanges,
    async authorise(token, channel) {
      const { id } = await identify(services, token);
      return { ...(await channelRight(channel, { db, userId: id })), userId: id };
    },
    viewer: (userId) =>
      db.one(sql`
        select users.id as user_id, email,
          coalesce(nullif(full_name, ''), split_part(email, '@', 1)) as name
        from users left join profiles on profiles.user_id = users.id where users.id = ${userId}`),
  };

  const sockets = new WebSocketServer({
    server,
    path: '/realtime/v1/websocket',
    maxPayload: MAX_MESSAGE,
  });
  // Also hears what goes wrong with the server itself once it listens, such as too many open files.
  sockets.on('error', (error) => console.error('[server]', error));
  sockets.on('connection', (socket, request) => {
    const version = new URL(request.url ?? '', 'http://localhost').searchParams.get('vsn');
    if (version !== '1.0.0') return socket.close(1002, 'Only protocol version 1.0.0 is spoken');
    serveConnection(socket, request.socket, realtime);
  });
  const stopPinging = dropTheSilent(sockets);
  const checking = keepChecking(realtime, settings.channelCheckSeconds * 1000);

  return {
    async close() {
      const checked = checking.stop();
      stopPinging();
      stopListening();
      stopFollowing();
      for (const socket of sockets.clients) socket.terminate();
      sockets.close();
      await checked;
    },
  };
}

function keepChecking(realtime: Realtime, pause: number): Repeated {
  return repeat('realtime', pause, async (isStopped) => {
    for (const member of realtime.rooms.everybody()) {
      if (isStopped()) return;
      await check(realtime, member);
    }
  });
}

/** What somebody may do has changed, as their own channel says: an open page goes on no longer than that. */
async function checkNow(realtime: Realtime, channel: string): Promise<void> {
  const theirs = realtime.rooms
    .everybody()
    .filter(({ right }) => channel === `user-notify-${right.userId}`);
  await Promise.all(theirs.map((member) => check(realtime, member))).catch((error) =>
    console.error('[realtime]', error),
  );
}

/** Ends a join whose session, token or membership came to an end meanwhile. */
async function check({ authorise }: Realtime, member: Member): Promise<void> {
  const { token, channel } = member;
  try {
    member.right = await authorise(token, channel);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    if (member.token === token) member.leave('phx_error');
  }
}

/** A device that went to sleep or lost its network doesn't say goodbye. */
function dropTheSilent(sockets: WebSocketServer): () => void {
  const silent = new WeakSet<WebSocket>();
  sockets.on('connection', (socket) => socket.on('pong', () => silent.delete(socket)));
  const timer = setInterval(() => {
    for (const socket of sockets.clients) {
      if (silent.has(socket)) socket.terminate();
      silent.add(socket);
      socket.ping();
    }
  }, PING_EVERY);
  timer.unref();
  return () => clearInterval(timer);
}
