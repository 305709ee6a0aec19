import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import type { Settings } from '../settings';

type Fields = Record<string, unknown>;

interface Stored {
  /** Counts up with every change anywhere. */
  version: number;
  /** JSON of Google and Microsoft, the text of a CalDAV file; null once it is deleted. */
  content: Fields | string | null;
}

export interface FakeCalendars {
  /** What a server needs to find them. */
  settings: Partial<Settings>;
  url: string;
  /** By "google/ID", "microsoft/ID" and "icloud/FILE.ics". */
  events: Map<string, Stored>;
  put(name: string, content: Stored['content']): void;
  /** What plain addresses answer: a text, a status, or another address. */
  feeds: Map<string, string | number | URL>;
  /** "POST google/…": every request, in its order. */
  asked: string[];
  /** Access and refresh tokens, and passwords, that don't count any more. */
  lapsed: Set<string>;
  /** The access token that it gave out last. */
  readonly lastToken: string;
  /** It does what it is asked for, but its answers get lost. */
  isDumb: boolean;
  /** What iCloud answers about each of a person's calendars. */
  calendars: Record<string, number>;
  /** The next one who says how far they have read is told that nobody knows. */
  forgets: boolean;
  stop(): Promise<void>;
}

interface Question {
  method: string;
  path: string;
  query: URLSearchParams;
  body: string;
  headers: IncomingMessage['headers'];
}

class Refused extends Error {
  constructor(
    readonly status: number,
    readonly body = '',
  ) {
    super(`${status}`);
  }
}

/** Of a series of Microsoft: the day of a repetition, and the changed ones without it. */
function repetitionIn(series: Stored['content'], id: string | undefined) {
  const { instances = [], exceptionOccurrences = [] } = (series ?? {}) as Record<string, Fields[]>;
  const found = [...instances, ...exceptionOccurrences].find((each) => each.id === id);
  if (!found) return null;
  const start = String(found.originalStart ?? (found.start as Fields).dateTime);
  // In New York they are on the evening before.
  const day = new Date(Date.parse(`${start.slice(0, 10)}T00:00Z`) - 1).toISOString().slice(0, 10);
  return { day, exceptionOccurrences: exceptionOccurrences.filter((each) => each !== found) };
}

const NAMES = 'xmlns:D="DAV:" xmlns:x="urn:ietf:params:xml:ns:caldav"';

/** The calendars of Google, Microsoft and iCloud, and plain addresses, in one process: each has one calendar. */
export async function startFakeCalendars({ port = 0 } = {}): Promise<FakeCalendars> {
  const events = new Map<string, Stored>();
  const feeds: FakeCalendars['feeds'] = new Map();
  const asked: string[] = [];
  const lapsed = new Set<string>();
  let version = 1;
  let tokens = 0;

  const put: FakeCalendars['put'] = (name, content) => {
    version += 1;
    events.set(name, { version, content });
  };
  const within = (service: string, since = 0) =>
    [...events].flatMap(([name, stored]) =>
      name.startsWith(`${service}/`) && stored.version > since
        ? [{ id: name.slice(service.length + 1), ...stored }]
        : [],
    );
  const find = (name: string) => {
    const stored = events.get(name);
    if (!stored?.content) throw new Refused(404);
    return stored;
  };
  const requireToken = ({ headers }: Question) => {
    const token = headers.authorization?.replace('Bearer ', '') ?? '';
    if (!token || lapsed.has(token)) throw new Refused(401);
  };

  function token({ body }: Question) {
    const asked = new URLSearchParams(body);
    const given = asked.get('refresh_token') ?? asked.get('code') ?? '';
    if (lapsed.has(given)) throw new Refused(400, '{"error":"invalid_grant"}');
    tokens += 1;
    const scope = given === 'contacts' ? 'https://www.googleapis.com/auth/contacts.readonly' : '';
    return { access_token: `access ${tokens}`, refresh_token: `refresh ${tokens}`, scope };
  }

  /** Everybody agrees at once. */
  function consent({ query }: Question, response: ServerResponse): never {
    const back = new URL(query.get('redirect_uri') ?? '');
    back.search = `${new URLSearchParams({ state: query.get('state') ?? '', code: 'ana' })}`;
    response.setHeader('location', back.href);
    throw new Refused(302);
  }

  function google(question: Question) {
    requireToken(question);
    const { method, path, query, body } = question;
    if (path.endsWith('/userinfo')) return { id: 'ana', email: 'ana@example.com' };
    if (path.includes('people:search')) {
      const person = {
        names: [{ displayName: 'Zoe' }],
        emailAddresses: [{ value: 'zoe@example.com' }],
      };
      return { results: [{ person }] };
    }
    if (path.includes('otherContacts')) return {};
    if (path.endsWith('/calendarList')) {
      return {
        items: [{ id: 'main', summary: 'Ana', backgroundColor: '#123456', accessRole: 'owner' }],
      };
    }
    const id = /events\/(.+)$/.exec(path)?.[1] ?? '';
    // What is null is taken away, and hours are answered with how far they are from UTC.
    const answered = (name: string, value: unknown) =>
      name === 'dateTime' && value ? `${value}-05:00` : (value ?? undefined);
    const given = (body ? JSON.parse(body, answered) : {}) as Fields;
    if (method === 'POST') {
      if (events.has(`google/${given.id}`)) throw new Refused(409);
      put(`google/${given.id}`, { organizer: { email: 'ana@example.com', self: true }, ...given });
      return find(`google/${given.id}`).content;
    }
    if (method === 'PATCH') {
      put(`google/${id}`, { ...(find(`google/${id}`).content as Fields), ...given });
      return find(`google/${id}`).content;
    }
    if (method === 'DELETE') {
      const [, series = '', moment] = /^(.+)_(\w+)$/.exec(id) ?? [];
      if (!moment) find(`google/${id}`);
      const [year, rest] = [moment?.slice(0, 4), moment?.slice(4)];
      const dateTime = `${year}-${rest?.slice(0, 2)}-${rest?.slice(2, 7)}:${rest?.slice(7, 9)}:00Z`;
      const named = { recurringEventId: series, originalStartTime: { dateTime } };
      put(`google/${id}`, { id, status: 'cancelled', ...(moment && named) });
      return {};
    }
    if (id) return find(`google/${id}`).content;
    const since = Number(query.get('syncToken') ?? 0);
    if (since && fake.forgets) {
      fake.forgets = false;
      throw new Refused(410);
    }
    // Two to a page.
    const from = Number(query.get('pageToken') ?? 0);
    const all = within('google', since).map(({ content }) => content);
    const items = all.slice(from, from + 2);
    return all.length > from + 2
      ? { items, nextPageToken: `${from + 2}` }
      : { items, timeZone: 'Europe/Madrid', nextSyncToken: `${version}` };
  }

  function microsoft(question: Question) {
    requireToken(question);
    const { method, path, body } = question;
    if (path.endsWith('/me')) return { id: 'ana', userPrincipalName: 'ana@example.com' };
    if (path.endsWith('/calendars')) return { value: [{ id: 'main', name: 'Ana', canEdit: true }] };
    const id = /\/me\/events\/([^/]+)/.exec(path)?.[1];
    const given = (body ? JSON.parse(body) : {}) as Fields;
    const inItsVersion = ({ version: etag, content }: Stored) => ({
      ...(content as Fields),
      '@odata.etag': `W/"${etag}"`,
    });
    // Whatever zone it is told, it answers in UTC.
    const inUtc = (time: unknown) => {
      const { dateTime, timeZone } = time as { dateTime: string; timeZone: string };
      const hours = { 'America/New_York': 5, UTC: 0 }[timeZone] ?? 0;
      const moment = new Date(Date.parse(`${dateTime.slice(0, 19)}Z`) + hours * 3_600_000);
      return { dateTime: moment.toISOString().slice(0, 19), timeZone: 'UTC' };
    };
    const taken = (before: Fields) => ({
      ...before,
      ...given,
      ...(given.start
        ? {
            start: inUtc(given.start),
            end: inUtc(given.end),
            originalStartTimeZone: (given.start as Fields).timeZone,
          }
        : {}),
    });
    if (method === 'POST' && !id) {
      const same = within('microsoft').find(
        ({ content }) => (content as Fields | null)?.transactionId === given.transactionId,
      );
      const own = same?.id ?? `m${version}`;
      if (!same) put(`microsoft/${own}`, taken({ id: own }));
      return inItsVersion(find(`microsoft/${own}`));
    }
    if (method === 'PATCH')
      put(`microsoft/${id}`, taken(find(`microsoft/${id}`).content as Fields));
    if (method === 'DELETE' || path.endsWith('/decline')) {
      const series = within('microsoft').find(({ content }) => repetitionIn(content, id));
      if (series) {
        const { content } = series as { content: Fields };
        const { day, ...left } = repetitionIn(content, id) ?? {};
        const cancelled = [...(content.cancelledOccurrences as string[]), `OID.s.${day}`];
        put(`microsoft/${series.id}`, { ...content, ...left, cancelledOccurrences: cancelled });
        return {};
      }
      find(`microsoft/${id}`);
      put(`microsoft/${id}`, null);
      return {};
    }
    if (path.endsWith('/instances')) {
      return { value: ((find(`microsoft/${id}`).content as Fields).instances as Fields[]) ?? [] };
    }
    if (id) return inItsVersion(find(`microsoft/${id}`));
    const all = within('microsoft').filter(({ content }) => content);
    return { value: all.map(inItsVersion) };
  }

  function icloud({ method, path, headers, body }: Question): string {
    const password = Buffer.from(headers.authorization?.slice(6) ?? '', 'base64').toString();
    if (!password.includes(':') || lapsed.has(password.split(':')[1] ?? '')) throw new Refused(401);
    const answer = (href: string, found: string, status = 200) =>
      `<D:response><D:href>${href}</D:href><D:propstat><D:prop>${found}</D:prop>${status === 200 ? '<D:status/>' : `<D:status>HTTP/1.1 ${status} So</D:status>`}</D:propstat></D:response>`;
    const lists = (responses: string, more = '') =>
      `<?xml version="1.0"?><D:multistatus ${NAMES}>${responses}${more}</D:multistatus>`;
    const escaped = (content: unknown) =>
      String(content).replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('\r', '&#13;');

    if (path === '/icloud/') {
      return lists(
        answer(
          path,
          '<D:current-user-principal><D:href>/icloud/me/</D:href></D:current-user-principal>',
        ),
      );
    }
    if (path === '/icloud/me/') {
      const home = `<x:calendar-home-set><D:href>${url}/icloud/home/</D:href></x:calendar-home-set>`;
      const addresses = '<D:href>mailto:ana@icloud.example</D:href><D:href>/icloud/me/</D:href>';
      const set = `<x:calendar-user-address-set>${addresses}</x:calendar-user-address-set>`;
      return lists(answer(path, home + set));
    }
    if (path === '/icloud/home/') {
      const kind = '<D:resourcetype><D:collection/><x:calendar/></D:resourcetype>';
      const each = Object.entries(fake.calendars).map(([name, status]) =>
        answer(`/icloud/home/${name}/`, `<D:displayname>2027</D:displayname>${kind}`, status),
      );
      return lists(each.join(''));
    }
    const name = `icloud/${path.split('/').at(-1)}`;
    const etagOf = (stored: Stored) => `"${stored.version}"`;
    if (method === 'PUT' || method === 'DELETE') {
      const before = events.get(name);
      const isThere = Boolean(before?.content);
      const isMeant = headers['if-match']
        ? before && headers['if-match'] === etagOf(before)
        : !isThere;
      if (!isMeant) throw new Refused(412);
      put(name, method === 'PUT' ? body : null);
      return '';
    }
    if (body.includes('calendar-multiget')) {
      const wanted = [...body.matchAll(/<href>([^<]*)<\/href>/g)].map(([, href = '']) => href);
      return lists(
        wanted
          .map((href) => {
            const stored = events.get(`icloud/${href.split('/').at(-1)}`);
            if (!stored?.content) return '';
            const data = `<x:calendar-data>${escaped(stored.content)}</x:calendar-data>`;
            return answer(href, `<D:getetag>${etagOf(stored)}</D:getetag>${data}`);
          })
          .join(''),
      );
    }
    const since = Number(/<sync-token>(\d*)/.exec(body)?.[1] ?? 0);
    if (since && fake.forgets) {
      fake.forgets = false;
      throw new Refused(403, `<D:error ${NAMES}><D:valid-sync-token/></D:error>`);
    }
    const changes = within('icloud', since).map(({ id, content }) => {
      const href = `/icloud/home/main/${id}`;
      if (content) return answer(href, '<D:getetag/>');
      return `<D:response><D:href>${href}</D:href><D:status>HTTP/1.1 404 Not Found</D:status></D:response>`;
    });
    return lists(changes.join(''), `<D:sync-token>${version}</D:sync-token>`);
  }

  function feed({ path }: Question, response: ServerResponse): string {
    const found = feeds.get(path.replace('/feeds/', '')) ?? 404;
    if (typeof found === 'number') throw new Refused(found);
    if (typeof found === 'string') return found;
    response.setHeader('location', found.href);
    throw new Refused(302);
  }

  const answers = { google, microsoft, icloud, feeds: feed };
  const answerTo = (path: string) => {
    if (path.endsWith('/token')) return token;
    if (/\/auth(?:orize)?$/.test(path)) return consent;
    return answers[path.split('/')[1] as keyof typeof answers];
  };
  const server = createServer(async (request, response) => {
    const { pathname: path, searchParams: query } = new URL(request.url ?? '', 'http://fake');
    const { method = 'GET', headers } = request;
    asked.push(`${method} ${path.slice(1)}`);
    try {
      const body = await text(request);
      const result = answerTo(path)({ method, path, query, headers, body }, response);
      if (fake.isDumb && ['POST', 'PUT', 'PATCH'].includes(method))
        return void request.socket.destroy();
      response.end(typeof result === 'string' ? result : JSON.stringify(result));
    } catch (error) {
      if (!(error instanceof Refused)) console.error(error);
      response.statusCode = error instanceof Refused ? error.status : 500;
      response.end(error instanceof Refused ? error.body : '');
    }
  });
  await new Promise<void>((done) => server.listen(port, '127.0.0.1', done));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  const client = { googleClientId: 'id', googleClientSecret: 'secret' };

  const fake: FakeCalendars = {
    url,
    events,
    put,
    feeds,
    asked,
    lapsed,
    isDumb: false,
    calendars: { main: 200 },
    forgets: false,
    get lastToken() {
      return `access ${tokens}`;
    },
    settings: {
      ...client,
      googleUrl: `${url}/google`,
      googleContactsUrl: `${url}/google`,
      googleConsentUrl: `${url}/google`,
      googleTokenUrl: `${url}/google`,
      microsoftClientId: 'id',
      microsoftClientSecret: 'secret',
      microsoftUrl: `${url}/microsoft`,
      microsoftSignInUrl: `${url}/microsoft`,
      icloudUrl: `${url}/icloud/`,
      calendarsFromOwnNetwork: true,
    },
    stop: () =>
      new Promise((done) => {
        server.closeAllConnections();
        server.close(() => done());
      }),
  };
  return fake;
}
