import type { BrowserContext, Page } from 'playwright-core';
import { isoDay } from '../../src/records/days';
import { openPlace, sections } from './places';
import { middleOf, report } from './report';
import { type ServerApart, type Setting, serverApart } from './setting';
import { signedIn } from './signedIn';

/** Pages read a moment after a burst of changes. */
const QUIET_MS = 1000;
/** Of which two at most fall on a look that the pages take by themselves. */
const ROUNDS = 3;
/** A changed row, in each of the lists that a section has it in. */
const A_ROW = 2;
const IN_A_FOLDER = 25;
/** Home counts over all that there is, and so has no row to read. */
const COUNTED = 'panel-proyectos';
const A_COUNT = 30;
/** For the dearest change, most of it for Home. */
const MOST_WORK = 150;

interface Asked {
  place: string;
  name: string;
  kB: number;
}

/**
 * A team of ten after five years, each with a page open, and each in another section: what the pages ask for when
 * somebody changes a thing elsewhere.
 */
export async function changeOfAColleague({ browser, buildDir }: Setting): Promise<void> {
  const server = await serverApart({ buildDir, months: 60, people: sections.length });
  const folders = await makeFolders(server);
  const contexts: BrowserContext[] = [];
  const requests = followRequests();
  for (const [index, place] of sections.entries()) {
    const context = await signedIn(browser, server.people[index] ?? server.people[0]);
    contexts.push(context);
    const page = await context.newPage();
    requests.of(page, place);
    await openPlace(page, server, place);
  }
  await requests.until(3 * QUIET_MS);
  const [counted, work]: [number[], number[]] = [[], []];
  for (const [what, change] of Object.entries(changesOn(server, folders))) {
    const rounds: { asked: Asked[]; kB: number; worked: number }[] = [];
    for (let round = 1; round <= ROUNDS; round++) {
      const before = await server.worked();
      const reply = await change(round);
      if (reply.status !== 200) throw new Error(`${what}: ${JSON.stringify(reply.body)}`);
      const all = await requests.until(QUIET_MS);
      const asked = all.filter(({ name }) => name !== COUNTED);
      counted.push(...all.filter(({ name }) => name === COUNTED).map(({ kB }) => kB));
      rounds.push({ asked, kB: mostOfAPage(asked), worked: (await server.worked()) - before });
    }
    const [least] = rounds.sort((one, other) => one.kB - other.kB);
    const worked = Math.min(...rounds.map((round) => round.worked));
    if (!least) continue;
    work.push(worked);
    const detail = `${least.asked.length} requests, ${worked.toFixed(0)} ms of the server`;
    report(what, { value: least.kB, unit: 'kB for a page', goal: A_ROW, detail });
  }
  report('  Home counts anew', { value: middleOf(counted), unit: 'kB', goal: A_COUNT });
  report('  the server works for it', { value: Math.max(...work), unit: 'ms', goal: MOST_WORK });
  for (const context of contexts) await context.close();
  await server.stop();
}

function mostOfAPage(asked: readonly Asked[]): number {
  const pages = new Map<string, number>();
  for (const { place, kB } of asked) pages.set(place, (pages.get(place) ?? 0) + kB);
  return Math.max(0, ...pages.values());
}

/** What the pages ask for, until all of them are quiet. */
function followRequests() {
  let asked: Promise<Asked>[] = [];
  let last = Date.now();
  return {
    of(page: Page, place: string) {
      page.on('request', () => {
        last = Date.now();
      });
      page.on('requestfinished', (request) => {
        last = Date.now();
        const name = new URL(request.url()).pathname.replace('/functions/v1/', '');
        const sent = request
          .sizes()
          .then(({ responseBodySize }) => ({ place, name, kB: responseBodySize / 1000 }));
        // While a page is being closed.
        sent.catch(() => {});
        asked.push(sent);
      });
    },
    async until(quiet: number): Promise<Asked[]> {
      last = Date.now();
      while (Date.now() - last < quiet) await new Promise((resolve) => setTimeout(resolve, 50));
      const all = await Promise.all(asked);
      asked = [];
      return all;
    },
  };
}

type Change = (round: number) => ReturnType<ServerApart['people'][0]['call']>;

/** One for each round, with as many documents as a folder has. */
async function makeFolders({ people: [{ call }], workspaceId }: ServerApart): Promise<number[]> {
  const make = async (name: string, parent?: number): Promise<number> => {
    const fields = { workspace_id: workspaceId, name, parent_document_id: parent };
    return (await call('create-document', fields)).body.data.id;
  };
  const folders: number[] = [];
  for (let round = 1; round <= ROUNDS; round++) {
    const folder = await make(`Carpeta ${round}`);
    for (let n = 1; n <= IN_A_FOLDER; n++) await make(`Hoja ${n}`, folder);
    folders.push(folder);
  }
  return folders;
}

const changesOn = (
  { people: [{ call }], workspaceId: workspace_id }: ServerApart,
  folders: readonly number[],
): Record<string, Change> => ({
  'a document is saved': (round) =>
    call('update-document', { id: 60, content: `<p>Hola ${round}</p>` }, 'PUT'),
  'a task is ticked off': (round) =>
    call('update-task', { task_id: round * 20, status: 'completed' }),
  'an entity is renamed': (round) =>
    call(
      'update-knowledge-entity',
      { workspace_id, id: 60, canonical_name: `Otra ${round}` },
      'PATCH',
    ),
  "today's note grows": (round) =>
    call('add-to-daily-note', { workspace_id, date: isoDay(), markdown: `Línea ${round}` }),
  'an event moves': (round) =>
    call(
      'update-event',
      { id: 60, start_time: `1${round}:00`, end_time: '15:00', time_zone: 'UTC' },
      'PUT',
    ),
  'a board is drawn on': (round) => {
    const shape = { id: 'a', type: 'rectangle', x: 0, y: 0, width: 9, height: 9, version: round };
    return call('update-canvas', { id: 1, content: { elements: [shape] } }, 'PUT');
  },
  'a board is renamed': (round) => call('update-canvas', { id: 1, name: `Mapa ${round}` }, 'PUT'),
  'a clip is renamed': (round) =>
    call('update-web-clip', { clip_id: 1, title: `Recorte ${round}` }),
  'a recap is renamed': (round) =>
    call('update-meeting', { id: 60, name: `Reunión ${round}` }, 'PUT'),
  'a file is renamed': (round) =>
    call('rename-document-file', { file_id: 1, file_name: `foto ${round}.png` }),
  'an entity is created': (round) =>
    call('upsert-knowledge', {
      workspace_id,
      entities: [{ type: 'person', canonical_name: `Nueva ${round}` }],
    }),
  'a document is deleted': (round) => call('delete-document', { id: 100 + round }, 'DELETE'),
  'a folder of 25 is deleted': (round) =>
    call('delete-document', { id: folders[round - 1] }, 'DELETE'),
});
