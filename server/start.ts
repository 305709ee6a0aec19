import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { type AddressInfo, isIPv6 } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { getRequestListener } from '@hono/node-server';
import { developmentPages } from './application';
import { createBackground } from './background';
import { removeAbandoned } from './backup/archive';
import { followTasks } from './boards/following';
import { listenToChats } from './chat/listen';
import { hearEditors } from './coediting/listening';
import { followOutsideWrites } from './coediting/outside';
import type { OpenDatabase } from './database/database';
import { openDatabase } from './database/open';
import { backendPath, createHttp } from './http';
import { startJobs } from './jobRunner';
import { createMailer } from './mail/mailer';
import { openPush } from './reaching/push';
import { openChannels } from './realtime/openChannels';
import { createPresence } from './realtime/presence';
import { startRealtime } from './realtime/service';
import { giveSummariesBack } from './recaps/hiddenSummaries';
import { loadSecrets } from './secrets';
import type { Services } from './services';
import type { Settings } from './settings';
import { createSpeech } from './speech/createSpeech';
import { startCleaning } from './storage/cleaning';

/** How long a whole request may take to arrive. A large file on a slow line needs far longer than anything else. */
const TIME_TO_SEND_A_FILE = 60 * 60_000;
const TIME_TO_SEND = 2 * 60_000;
/** How long a server that stops goes on answering what was asked before. */
const TIME_TO_FINISH = 8000;

export interface RunningServer {
  url: string;
  services: Services;
  stop(): Promise<void>;
}

export interface StartOptions {
  /** Serve the application from its sources instead of the build. */
  development?: boolean;
  /** An open database to use; the tests bring their own. */
  database?: OpenDatabase;
}

export async function startServer(
  settings: Settings,
  options: StartOptions = {},
): Promise<RunningServer> {
  // They may have filled the disk, on which a database needs room to start.
  await removeAbandoned(settings).catch((error) => console.error('[backup]', error));
  const db = options.database ?? (await openDatabase(settings));
  await giveSummariesBack(db);
  const secrets = await loadSecrets(settings, db);
  const channels = await openChannels(settings.databaseUrl);
  const services: Services = {
    settings,
    secrets,
    db,
    channels,
    presence: createPresence(channels),
    editors: hearEditors(db, channels, settings),
    mailer: createMailer(settings),
    push: await openPush(settings),
    speech: createSpeech(settings),
    background: createBackground(),
  };

  const answer = getRequestListener((await createHttp(services)).fetch);
  const pages = options.development ? await developmentPages(services) : null;
  const server = createServer((request, response) => {
    const path = (request.url ?? '/').split('?')[0] ?? '/';
    if (request.method !== 'GET' && !path.startsWith('/storage/')) limitTime(request);
    return pages && !backendPath.test(path) ? pages(request, response) : answer(request, response);
  });
  server.requestTimeout = TIME_TO_SEND_A_FILE;
  const finish = letFinish(server);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(settings.port, settings.host, resolve);
  });

  const realtime = startRealtime(server, services);
  const cleaning = startCleaning(services);
  followOutsideWrites(services);
  followTasks(services);
  const jobs = startJobs(services);
  listenToChats(services);

  const { port } = server.address() as AddressInfo;
  return {
    url: `http://${isIPv6(settings.host) ? `[${settings.host}]` : settings.host}:${port}`,
    services,
    async stop() {
      const finished = finish();
      await realtime.close();
      await finished;
      await cleaning.stop();
      await services.editors.settled();
      await services.speech.stop();
      await jobs.stop();
      await services.background.stop();
      services.presence.close();
      await channels.close();
      await db.close();
    },
  };
}

/** Answers how to end the server: it takes no new requests, and waits a while for those under way. */
function letFinish(server: Server): () => Promise<void> {
  const underWay = new Set<ServerResponse>();
  server.on('request', (_, response) => {
    underWay.add(response);
    response.once('close', () => underWay.delete(response));
  });
  return async () => {
    const closed = new Promise((resolve) => server.close(resolve));
    const deadline = Date.now() + TIME_TO_FINISH;
    while (underWay.size > 0 && Date.now() < deadline) await wait(20);
    server.closeAllConnections();
    await closed;
  };
}

function limitTime(request: IncomingMessage): void {
  const timer = setTimeout(() => {
    if (!request.complete) request.destroy();
  }, TIME_TO_SEND);
  request.once('close', () => clearTimeout(timer));
}
