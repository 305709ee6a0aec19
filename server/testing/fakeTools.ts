import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Settings } from '../settings';

/** A task of ClickUp or an issue of Jira, by the names that both have in common here. */
export interface FakeTask {
  id: string;
  place: string;
  title: string;
  description: string;
  due: string | null;
  status: string;
  updated: number;
  /** Of Jira: the epic that it is part of. */
  epic?: string;
  isEpic?: boolean;
}

export interface FakeTools {
  /** What a server needs to find them. */
  settings: Partial<Settings>;
  tasks: Map<string, FakeTask>;
  /** "POST /v2/list/…": every request, in its order. */
  asked: string[];
  /** Each token is called after who it was given to; these don't count any more. */
  lapsed: Set<string>;
  /** Tokens whose owners may only look. */
  readers: Set<string>;
  /** It creates what it is asked for, but its answers get lost. */
  isDumb: boolean;
  /** Writes in the tool itself. */
  put(task: Partial<FakeTask> & { id: string }): FakeTask;
  stop(): Promise<void>;
}

interface Question {
  body: Record<string, unknown>;
  query: URLSearchParams;
  token: string;
}
type Answer = (question: Question, ...parts: string[]) => unknown;

class Refused extends Error {
  constructor(readonly status: number) {
    super(`${status}`);
  }
}

const STATUSES = [
  { name: 'To do', type: 'open', category: 'new' },
  { name: 'Doing', type: 'custom', category: 'indeterminate' },
  { name: 'Review', type: 'custom', category: 'indeterminate' },
  { name: 'Done', type: 'closed', category: 'done' },
];
const PLACES = [
  { id: '11', key: 'WEB', name: 'Web' },
  { id: '12', key: 'APP', name: 'Aplicación' },
];

/** ClickUp and Jira as tests need them: one workspace or site with two lists or projects each. */
export async function startFakeTools({ port = 0 } = {}): Promise<FakeTools> {
  const tasks = new Map<string, FakeTask>();
  const asked: string[] = [];
  const lapsed = new Set<string>();
  const readers = new Set<string>();
  const fake = { isDumb: false };
  let clock = Date.now();
  let count = 100;

  const put: FakeTools['put'] = (given) => {
    clock = Math.max(clock + 1, Date.now());
    const before = tasks.get(given.id);
    const empty = { place: '11', title: '', description: '', due: null, status: 'To do' };
    const task = { ...empty, ...before, ...given, updated: clock };
    tasks.set(task.id, task);
    return task;
  };
  const find = (id: string) => {
    const task = tasks.get(id);
    if (!task) throw new Refused(404);
    return task;
  };
  const isOpen = ({ status }: FakeTask) => status !== 'Done';
  const given = (fields: Record<string, unknown>) =>
    Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined));

  const status = (name: string) => {
    const { type } = STATUSES.find((each) => each.name === name) ?? { type: 'open' };
    return { id: `id of ${name}`, status: name, type, color: '#123456' };
  };
  const asClickup = (task: FakeTask) => ({
    id: task.id,
    name: task.title,
    markdown_description: task.description,
    status: status(task.status),
    due_date: task.due && `${Date.parse(`${task.due}T07:00:00Z`)}`,
    date_updated: `${task.updated}`,
    assignees: [],
  });
  const fromClickup = ({ name, markdown_content, status: to, due_date: due }: Question['body']) =>
    given({
      title: name,
      description: markdown_content,
      status: to,
      due: typeof due === 'number' ? new Date(due).toISOString().slice(0, 10) : due,
    });

  const statusOf = (name: string) => ({
    name,
    statusCategory: { key: STATUSES.find((each) => each.name === name)?.category },
  });
  const typeOf = ({ isEpic }: FakeTask) => ({ hierarchyLevel: isEpic ? 1 : 0 });
  const parentOf = ({ epic = '' }: FakeTask) => {
    const parent = tasks.get(epic);
    return parent && { id: epic, fields: { summary: parent.title, issuetype: typeOf(parent) } };
  };
  const asJira = (task: FakeTask) => ({
    id: task.id,
    key: `${PLACES.find(({ id }) => id === task.place)?.key}-${task.id}`,
    fields: {
      summary: task.title,
      description: task.description || null,
      duedate: task.due,
      status: statusOf(task.status),
      updated: new Date(task.updated).toISOString(),
      issuetype: typeOf(task),
      parent: parentOf(task),
    },
  });
  const fromJira = ({ summary, description, duedate }: Record<string, unknown>) =>
    given({ title: summary, description, due: duedate });
  const fieldsIn = ({ body }: Question) => body.fields as Record<string, { id: string }>;

  const site = '/ex/jira/cloud/rest/api';
  const routes: [pattern: string, answer: Answer][] = [
    ['POST /api/v2/oauth/token', ({ body }) => ({ access_token: body.code })],
    ['GET /api/v2/user', ({ token }) => ({ user: { id: token, username: token } })],
    ['GET /api/v2/team', () => ({ teams: [{ id: 1, name: 'Acme' }] })],
    ['GET /api/v2/team/1/space', () => ({ spaces: [{ id: 2, name: 'Producto' }] })],
    ['GET /api/v2/space/2/list', () => ({ lists: PLACES })],
    ['GET /api/v2/space/2/folder', () => ({ folders: [] })],
    ['GET /api/v2/list/(\\w+)', () => ({ statuses: STATUSES.map(({ name }) => status(name)) })],
    [
      'GET /api/v2/list/(\\w+)/task',
      ({ query }, place) => ({
        tasks: [...tasks.values()]
          .filter((task) => task.place === place)
          .filter((task) => query.get('include_closed') === 'true' || isOpen(task))
          .filter(({ updated }) => updated > Number(query.get('date_updated_gt')))
          .map(asClickup),
        last_page: true,
      }),
    ],
    [
      'POST /api/v2/list/(\\w+)/task',
      ({ body }, place) => {
        count += 1;
        return asClickup(put({ id: `${count}`, place, ...fromClickup(body) }));
      },
    ],
    ['GET /api/v2/task/(\\w+)', (_question, id = '') => asClickup(find(id))],
    [
      'PUT /api/v2/task/(\\w+)',
      ({ body }, id = '') => asClickup(put({ ...find(id), ...fromClickup(body) })),
    ],
    [
      'PUT /api/v3/workspaces/1/tasks/(\\w+)/home_list/(\\w+)',
      (_question, id = '', place = '') => put({ ...find(id), place }) && {},
    ],

    [
      'POST /oauth/token',
      ({ body }) => {
        const who = `${body.code ?? body.refresh_token}`;
        if (lapsed.has(who)) throw new Refused(403);
        return { access_token: body.code ? who : `${who} again`, refresh_token: who };
      },
    ],
    [
      'GET /oauth/token/accessible-resources',
      () => [{ id: 'cloud', name: 'acme', url: 'https://acme.example' }],
    ],
    [`GET ${site}/2/myself`, ({ token }) => ({ accountId: token, displayName: token })],
    [`GET ${site}/2/project/search`, () => ({ values: PLACES, isLast: true })],
    [
      `GET ${site}/2/project/(\\w+)/statuses`,
      () => [{ statuses: STATUSES.map(({ name }) => statusOf(name)) }],
    ],
    [
      `GET ${site}/2/issue/createmeta/(\\w+)/issuetypes`,
      () => ({ issueTypes: [{ id: '7', name: 'Task' }] }),
    ],
    [
      `GET ${site}/2/issue/createmeta/(\\w+)/issuetypes/7`,
      (_question, place) => ({
        fields: [
          { fieldId: 'summary', name: 'Summary', required: true },
          { fieldId: 'customfield_1', name: 'Equipo', required: place === '12' },
        ],
      }),
    ],
    [
      `POST ${site}/2/search/jql`,
      ({ body }) => {
        const [, place, minutes] =
          /project = (\d+) AND (?:updated >= -(\d+)m)?/.exec(`${body.jql}`) ?? [];
        const since = minutes ? Date.now() - Number(minutes) * 60_000 : 0;
        const found = [...tasks.values()].filter(
          (task) => task.place === place && (minutes ? task.updated >= since : isOpen(task)),
        );
        return { issues: found.map(asJira) };
      },
    ],
    [
      `POST ${site}/2/issue`,
      (question) => {
        count += 1;
        const place = fieldsIn(question).project?.id ?? '';
        return asJira(put({ id: `${count}`, place, ...fromJira(fieldsIn(question)) }));
      },
    ],
    [`GET ${site}/2/issue/(\\w+)`, (_question, id = '') => asJira(find(id))],
    [
      `PUT ${site}/2/issue/(\\w+)`,
      (question, id = '') => put({ ...find(id), ...fromJira(fieldsIn(question)) }) && {},
    ],
    [
      `GET ${site}/2/issue/(\\w+)/transitions`,
      () => ({ transitions: STATUSES.map(({ name }) => ({ id: name, to: statusOf(name) })) }),
    ],
    [
      `POST ${site}/2/issue/(\\w+)/transitions`,
      ({ body }, id = '') =>
        put({ ...find(id), status: (body.transition as { id: string }).id }) && {},
    ],
    [
      `POST ${site}/3/bulk/issues/move`,
      ({ body }) => {
        for (const [to, { issueIdsOrKeys }] of Object.entries(
          body.targetToSourcesMapping as Record<string, { issueIdsOrKeys: string[] }>,
        )) {
          for (const id of issueIdsOrKeys) put({ ...find(id), place: to.split(',')[0] ?? '' });
        }
        return { taskId: '1' };
      },
    ],
    [`GET ${site}/3/bulk/queue/1`, () => ({ status: 'COMPLETE' })],
  ];

  const server = createServer(async (request, response) => {
    const url = new URL(request.url ?? '', 'http://tools');
    const text = Buffer.concat(await request.toArray()).toString();
    const token = (request.headers.authorization ?? '').replace('Bearer ', '');
    const line = `${request.method} ${url.pathname}`;
    asked.push(line);
    // The page on which somebody allows it: they do, at once.
    const returnTo = url.searchParams.get('redirect_uri');
    if (returnTo) {
      const back = new URLSearchParams({ state: url.searchParams.get('state') ?? '', code: 'ana' });
      response.writeHead(302, { location: `${returnTo}?${back}` }).end();
      return;
    }
    let status = 200;
    let answer: unknown = {};
    try {
      if (lapsed.has(token)) throw new Refused(401);
      if (readers.has(token) && request.method !== 'GET') throw new Refused(403);
      const question = { body: text ? JSON.parse(text) : {}, query: url.searchParams, token };
      const [route, parts] =
        routes
          .map(([pattern, found]) => [found, new RegExp(`^${pattern}$`).exec(line)] as const)
          .find(([, match]) => match) ?? [];
      if (!route) throw new Refused(404);
      answer = route(question, ...(parts ?? []).slice(1));
    } catch (error) {
      if (!(error instanceof Refused)) throw error;
      status = error.status;
    }
    if (fake.isDumb && /^POST .*\/(task|issue)$/.test(line)) status = 504;
    response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(answer));
  });
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return Object.assign(fake, {
    settings: {
      clickupClientId: 'c',
      clickupClientSecret: 's',
      clickupUrl: url,
      clickupSignInUrl: url,
      jiraClientId: 'c',
      jiraClientSecret: 's',
      jiraUrl: url,
      jiraSignInUrl: url,
    },
    tasks,
    asked,
    lapsed,
    readers,
    put,
    stop: () =>
      new Promise<void>((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  });
}
