import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { momentOf } from '../../src/records/calendar/zones';
import type { Settings } from '../settings';

/** A task of ClickUp or an issue of Jira, by the names that both have in common here. */
export interface FakeTask {
  id: string;
  place: string;
  title: string;
  description: string;
  due: string | null;
  /** Of ClickUp: the moment, where the date has an hour. */
  dueAt?: number | null;
  start?: string | null;
  status: string;
  /** Who created it. */
  creator: string;
  created: number;
  updated: number;
  closed: number | null;
  /** Of Jira: the epic that it is part of. */
  epic?: string;
  isEpic?: boolean;
  /** Of Jira: what programs keep with it. */
  properties?: Record<string, unknown>;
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
  /** What it answers to a request instead: before it has done anything, or after that. */
  trouble: ((line: string, token: string) => Trouble | undefined) | null;
  /** Milliseconds that every answer takes. */
  slow: number;
  /** Lists or projects that somebody there doesn't see. */
  unseen: Record<string, string[]>;
  /** Those that are archived or deleted. */
  gone: Set<string>;
  /** Jira projects without a due date on their screens. */
  undated: Set<string>;
  pageSize: number;
  /** How many changes came from outside. */
  writes: number;
  /** Writes in the tool itself. */
  put(task: Partial<FakeTask> & { id: string }): FakeTask;
  stop(): Promise<void>;
}

export interface Trouble {
  status: number;
  after?: boolean;
  headers?: Record<string, string>;
}

interface Question {
  body: Record<string, unknown>;
  query: URLSearchParams;
  token: string;
}
type Answer = (question: Question, ...parts: string[]) => unknown;

class Refused extends Error {
  constructor(
    readonly status: number,
    readonly body: object = {},
    readonly headers: Record<string, string> = {},
  ) {
    super(`${status}`);
  }
}

/** Where the clocks of all its people are. */
const ZONE = 'Europe/Madrid';
const wholeDay = (day: string) => `${momentOf({ day, time: '04:00' }, ZONE)}`;
const MINUTE = 60_000;
const MONTH = 30 * 24 * 60 * MINUTE;

/** Tokens that were renewed say so. */
const whoHas = (token: string) => token.replace(/ again$/, '');

const isOpen = ({ status }: FakeTask) => status !== 'Done';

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
  const fake = {
    trouble: null as FakeTools['trouble'],
    slow: 0,
    unseen: {} as Record<string, string[]>,
    gone: new Set<string>(),
    undated: new Set<string>(),
    pageSize: 100,
    writes: 0,
  };
  const placesFor = ({ token }: Question) =>
    PLACES.filter(({ id }) => !fake.gone.has(id) && !fake.unseen[whoHas(token)]?.includes(id));
  let clock = Date.now();
  let count = 100;

  const put: FakeTools['put'] = (given) => {
    clock = Math.max(clock + 1, Date.now());
    const before = tasks.get(given.id);
    const empty = {
      place: '11',
      title: '',
      description: '',
      due: null,
      status: 'To do',
      creator: 'somebody',
      created: clock,
      closed: null,
    };
    const task: FakeTask = { ...empty, ...before, updated: clock, ...given };
    if (isOpen(task)) task.closed = null;
    else task.closed ??= clock;
    tasks.set(task.id, task);
    return task;
  };
  const find = (id: string) => {
    const task = tasks.get(id);
    if (!task) throw new Refused(404);
    return task;
  };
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
    due_date: task.dueAt ? `${task.dueAt}` : task.due && wholeDay(task.due),
    start_date: task.start ? wholeDay(task.start) : null,
    list: { id: task.place },
    creator: { id: task.creator },
    date_created: `${task.created}`,
    date_updated: `${task.updated}`,
    date_closed: task.closed && `${task.closed}`,
    assignees: [],
  });
  const dayOf = (value: unknown) =>
    typeof value === 'number' ? new Date(value).toISOString().slice(0, 10) : value;
  const fromClickup = ({ due_date: due, ...body }: Question['body']) =>
    given({
      title: body.name,
      description: body.markdown_content,
      status: body.status,
      due: dayOf(due),
      dueAt: due === undefined ? undefined : body.due_date_time ? due : null,
      start: dayOf(body.start_date),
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
  const asJira = (task: FakeTask, properties: readonly string[] = []) => ({
    id: task.id,
    key: `${PLACES.find(({ id }) => id === task.place)?.key}-${task.id}`,
    properties: Object.fromEntries(
      Object.entries(task.properties ?? {}).filter(([key]) => properties.includes(key)),
    ),
    fields: {
      summary: task.title,
      description: task.description || null,
      duedate: task.due,
      status: statusOf(task.status),
      project: { id: task.place },
      creator: { accountId: task.creator },
      created: new Date(task.created).toISOString(),
      updated: new Date(task.updated).toISOString(),
      statuscategorychangedate: new Date(task.closed ?? task.created).toISOString(),
      issuetype: typeOf(task),
      parent: parentOf(task),
    },
  });
  const fromJira = ({ summary, description, duedate }: Record<string, unknown>) =>
    given({ title: summary, description, due: duedate });
  const fieldsIn = ({ body }: Question) => body.fields as Record<string, { id: string }>;
  const requireOnScreen = (question: Question, place: string) => {
    if (!fake.undated.has(place) || !('duedate' in fieldsIn(question))) return;
    throw new Refused(400, { errors: { duedate: "Field 'duedate' cannot be set." } });
  };

  /** Each condition of a query that Jira would take; it refuses any other. */
  const conditions: [RegExp, (task: FakeTask, value: string) => boolean][] = [
    [/^project = (\d+)$/, (task, value) => task.place === value],
    [/^updated >= -([1-9]\d*)m$/, ({ updated }, value) => updated >= Date.now() - +value * MINUTE],
    [
      /^\(statusCategory != Done OR statusCategoryChangedDate >= -30d\)$/,
      (task) => isOpen(task) || (task.closed ?? 0) >= Date.now() - MONTH,
    ],
  ];
  const foundBy = (jql: string): FakeTask[] => {
    const [where = '', order] = jql.split(' ORDER BY ');
    const project = /^project = (\d+)/.exec(where)?.[1] ?? '';
    if (order !== 'updated ASC' || fake.gone.has(project)) throw new Refused(400);
    const wanted = where.split(' AND ').map((part) => {
      for (const [pattern, holds] of conditions) {
        const match = pattern.exec(part);
        if (match) return (task: FakeTask) => holds(task, match[1] ?? '');
      }
      throw new Refused(400, { errorMessages: [`Error in the JQL query: ${part}`] });
    });
    return [...tasks.values()]
      .filter((task) => wanted.every((holds) => holds(task)))
      .sort((a, b) => a.updated - b.updated);
  };

  const site = '/ex/jira/cloud/rest/api';
  const routes: [pattern: string, answer: Answer][] = [
    ['POST /api/v2/oauth/token', ({ body }) => ({ access_token: body.code })],
    ['GET /api/v2/user', ({ token }) => ({ user: { id: token, username: token, timezone: ZONE } })],
    ['GET /api/v2/team', () => ({ teams: [{ id: 1, name: 'Acme' }] })],
    ['GET /api/v2/team/1/space', () => ({ spaces: [{ id: 2, name: 'Producto' }] })],
    ['GET /api/v2/space/2/list', (question) => ({ lists: placesFor(question) })],
    ['GET /api/v2/space/2/folder', () => ({ folders: [] })],
    ['GET /api/v2/list/(\\w+)', () => ({ statuses: STATUSES.map(({ name }) => status(name)) })],
    [
      'GET /api/v2/list/(\\w+)/task',
      ({ query }, place = '') => {
        if (fake.gone.has(place)) throw new Refused(404);
        const found = [...tasks.values()]
          .filter((task) => task.place === place)
          .filter((task) => query.get('include_closed') === 'true' || isOpen(task))
          .filter(({ updated }) => updated > Number(query.get('date_updated_gt')))
          .sort((a, b) => (query.get('reverse') ? a.updated - b.updated : b.updated - a.updated));
        const from = Number(query.get('page')) * fake.pageSize;
        const next = from + fake.pageSize;
        return { tasks: found.slice(from, next).map(asClickup), last_page: next >= found.length };
      },
    ],
    [
      'POST /api/v2/list/(\\w+)/task',
      ({ body, token }, place = '') => {
        count += 1;
        const creator = whoHas(token);
        return asClickup(put({ id: `${count}`, place, creator, ...fromClickup(body) }));
      },
    ],
    ['GET /api/v2/task/(\\w+)', (_question, id = '') => asClickup(find(id))],
    [
      'PUT /api/v2/task/(\\w+)',
      ({ body }, id = '') => asClickup(put({ id: find(id).id, ...fromClickup(body) })),
    ],
    [
      'PUT /api/v3/workspaces/1/tasks/(\\w+)/home_list/(\\w+)',
      (_question, id = '', place = '') => put({ id: find(id).id, place }) && {},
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
    [
      `GET ${site}/2/myself`,
      ({ token }) => ({ accountId: whoHas(token), displayName: whoHas(token) }),
    ],
    [`GET ${site}/2/project/search`, (question) => ({ values: placesFor(question), isLast: true })],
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
        const found = foundBy(`${body.jql}`);
        const from = Number(body.nextPageToken ?? 0);
        const next = from + fake.pageSize;
        const properties = body.properties as string[];
        const issues = found.slice(from, next).map((task) => asJira(task, properties));
        return next < found.length ? { issues, nextPageToken: `${next}` } : { issues };
      },
    ],
    [
      `POST ${site}/2/issue`,
      (question) => {
        count += 1;
        const place = fieldsIn(question).project?.id ?? '';
        requireOnScreen(question, place);
        const creator = whoHas(question.token);
        const kept = (question.body.properties ?? []) as { key: string; value: unknown }[];
        const properties = Object.fromEntries(kept.map(({ key, value }) => [key, value]));
        const fields = fromJira(fieldsIn(question));
        const { id, key } = asJira(put({ id: `${count}`, place, creator, properties, ...fields }));
        return { id, key };
      },
    ],
    [
      `GET ${site}/2/issue/(\\w+)`,
      ({ query }, id = '') => asJira(find(id), query.get('properties')?.split(',')),
    ],
    [
      `PUT ${site}/2/issue/(\\w+)`,
      (question, id = '') => {
        requireOnScreen(question, find(id).place);
        return put({ id, ...fromJira(fieldsIn(question)) }) && {};
      },
    ],
    [
      `GET ${site}/2/issue/(\\w+)/transitions`,
      () => ({ transitions: STATUSES.map(({ name }) => ({ id: name, to: statusOf(name) })) }),
    ],
    [
      `POST ${site}/2/issue/(\\w+)/transitions`,
      ({ body }, id = '') =>
        put({ id: find(id).id, status: (body.transition as { id: string }).id }) && {},
    ],
    [
      `POST ${site}/3/bulk/issues/move`,
      ({ body }) => {
        for (const [to, { issueIdsOrKeys }] of Object.entries(
          body.targetToSourcesMapping as Record<string, { issueIdsOrKeys: string[] }>,
        )) {
          for (const id of issueIdsOrKeys) put({ id: find(id).id, place: to.split(',')[0] ?? '' });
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
    let headers = {};
    const trouble = fake.trouble?.(line, token);
    if (fake.slow) await wait(fake.slow);
    try {
      if (trouble && !trouble.after) throw new Refused(trouble.status, {}, trouble.headers);
      if (lapsed.has(token)) throw new Refused(401);
      if (readers.has(token) && request.method !== 'GET') throw new Refused(403);
      const question = { body: text ? JSON.parse(text) : {}, query: url.searchParams, token };
      const [route, parts] =
        routes
          .map(([pattern, found]) => [found, new RegExp(`^${pattern}$`).exec(line)] as const)
          .find(([, match]) => match) ?? [];
      if (!route) throw new Refused(404);
      answer = route(question, ...(parts ?? []).slice(1));
      if (request.method !== 'GET' && !/search|oauth/.test(line)) fake.writes += 1;
      if (trouble) throw new Refused(trouble.status, {}, trouble.headers);
    } catch (error) {
      if (!(error instanceof Refused)) throw error;
      ({ status, body: answer, headers } = error);
    }
    response
      .writeHead(status, { ...headers, 'content-type': 'application/json' })
      .end(JSON.stringify(answer));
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
