import { XMLParser } from 'fast-xml-parser';
import { refusalOf, ToolError } from '../../tools/ask';
import type { RemoteCalendars } from './remote';

/** Sends one request. Whoever hands it in decides which addresses may be reached. */
export type Send = (
  url: URL,
  request: { method: string; headers: Record<string, string>; body?: string | undefined },
) => Promise<{ status: number; headers: Headers; text: string }>;

export interface DavChanges {
  changed: { url: string; etag: string; data: string }[];
  deleted: string[];
  syncToken: string;
}

/** 412 where an event has changed meanwhile. */
export class DavError extends ToolError {
  constructor(
    status: number,
    readonly condition = '',
  ) {
    const { trouble, message } = refusalOf(status);
    super(trouble, message, status);
  }
}

const LISTS = new Set(['response', 'propstat', 'comp', 'privilege']);
const parser = new XMLParser({
  removeNSPrefix: true,
  ignoreAttributes: false,
  attributeNamePrefix: '@',
  parseTagValue: false,
  trimValues: false,
  // Also those in figures: servers write the ends of lines as "&#13;".
  htmlEntities: true,
  isArray: (name) => LISTS.has(name),
});

// biome-ignore lint/suspicious/noExplicitAny: whatever a server sends
type Xml = any;
const textOf = (value: Xml): string =>
  String((typeof value === 'object' ? value?.['#text'] : value) ?? '').trim();

const escaped = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

const NAMES =
  'xmlns="DAV:" xmlns:c="urn:ietf:params:xml:ns:caldav" xmlns:a="http://apple.com/ns/ical/"';
const MOST_REDIRECTS = 5;
const MOST_AT_ONCE = 50;

export class CalDav {
  constructor(
    private readonly send: Send,
    private readonly authorization: string,
    /** Whether the password may go there: redirects and answers name other servers. */
    private readonly trusts: (url: URL) => boolean,
  ) {}

  async calendars(start: string): Promise<RemoteCalendars> {
    const principal = await this.hrefIn(new URL(start), 'current-user-principal');
    const home = await this.hrefIn(principal, 'c:calendar-home-set');
    const wanted = `<displayname/><resourcetype/><current-user-privilege-set/>
      <a:calendar-color/><c:supported-calendar-component-set/>`;
    const { responses, url } = await this.ask('PROPFIND', home, props(wanted), '1');
    const calendars = responses.flatMap(({ href, found }) => {
      const components: Xml[] = found['supported-calendar-component-set']?.comp ?? [];
      const holdsEvents = !components.length || components.some((one) => one['@name'] === 'VEVENT');
      if (found.resourcetype?.calendar === undefined || !holdsEvents) return [];
      const rights: Xml[] | undefined = found['current-user-privilege-set']?.privilege;
      const writes = ['write', 'write-content', 'all'];
      return {
        external_id: new URL(href, url).href,
        name: textOf(found.displayname),
        color: /^#[\da-f]{6}/i.exec(textOf(found['calendar-color']))?.[0] ?? null,
        can_write: !rights || rights.some((one) => writes.some((right) => right in Object(one))),
      };
    });
    // What a server can't tell about just now it names without saying what it is.
    const isTold = ({ status, found }: (typeof responses)[0]) =>
      'resourcetype' in found || isGone(status);
    return { calendars, isWhole: responses.every(isTold) };
  }

  /** How others write the person: in letters, and in the lists of guests. */
  async addresses(start: string): Promise<string[]> {
    const principal = await this.hrefIn(new URL(start), 'current-user-principal');
    const { responses } = await this.ask(
      'PROPFIND',
      principal,
      props('<c:calendar-user-address-set/>'),
      '0',
    );
    const found = responses[0]?.found['calendar-user-address-set']?.href ?? [];
    return [found].flat().map((href) => textOf(href).replace(/^mailto:/i, ''));
  }

  /** Everything without a token. `DavError` with "valid-sync-token": read anew without one. */
  async changes(calendar: string, since: string | null): Promise<DavChanges> {
    const base = new URL(calendar);
    const changed = new Set<string>();
    const deleted = new Set<string>();
    let syncToken = since ?? '';
    let isWhole = false;
    while (!isWhole) {
      const body = `<sync-collection ${NAMES}><sync-token>${escaped(syncToken)}</sync-token>
        <sync-level>1</sync-level><prop><getetag/></prop></sync-collection>`;
      const { responses, token } = await this.ask('REPORT', base, body);
      // Where a server stops half-way, it says so about the calendar itself.
      isWhole = responses.every(({ status }) => status !== 507);
      if (!token || (!isWhole && token === syncToken)) throw new DavError(502, 'no sync-token');
      syncToken = token;
      for (const { href, status } of responses) {
        const { href: url } = new URL(href, base);
        // Among the changes some servers name the calendar itself.
        if (!url.endsWith('/')) (isGone(status) ? deleted : changed).add(url);
        (isGone(status) ? changed : deleted).delete(url);
      }
    }
    const events = await this.events(base, [...changed]);
    return { changed: events, deleted: [...deleted], syncToken };
  }

  async events(base: URL, urls: string[]): Promise<DavChanges['changed']> {
    const events: DavChanges['changed'] = [];
    for (let from = 0; from < urls.length; from += MOST_AT_ONCE) {
      const hrefs = urls
        .slice(from, from + MOST_AT_ONCE)
        .map((url) => `<href>${escaped(new URL(url).pathname)}</href>`);
      const body = `<c:calendar-multiget ${NAMES}><prop><getetag/><c:calendar-data/></prop>${hrefs.join('')}</c:calendar-multiget>`;
      const { responses } = await this.ask('REPORT', base, body, '1');
      for (const { href, found, status } of responses) {
        // Read without it, its last change would never come.
        if (isBusy(status)) throw new DavError(status);
        const data = textOf(found['calendar-data']);
        if (data) events.push({ url: new URL(href, base).href, etag: textOf(found.getetag), data });
      }
    }
    return events;
  }

  /** Without an etag it has to be a new one. Answers the new etag, which some servers leave out. */
  async put(url: string, data: string, etag?: string): Promise<string | null> {
    const condition: Record<string, string> = etag
      ? { 'if-match': etag }
      : { 'if-none-match': '*' };
    const type = { 'content-type': 'text/calendar; charset=utf-8' };
    const answer = await this.request('PUT', new URL(url), { ...type, ...condition }, data);
    return answer.headers.get('etag');
  }

  /** What is gone already counts as deleted. */
  async delete(url: string, etag: string): Promise<void> {
    await this.request('DELETE', new URL(url), { 'if-match': etag }).catch((error: unknown) => {
      if (!(error instanceof DavError && [404, 410].includes(error.status))) throw error;
    });
  }

  private async hrefIn(start: URL, name: string): Promise<URL> {
    const { responses, url } = await this.ask('PROPFIND', start, props(`<${name}/>`), '0');
    const href = textOf(responses[0]?.found[name.replace('c:', '')]?.href);
    if (!href) throw new DavError(404, name);
    return new URL(href, url);
  }

  private async ask(method: string, start: URL, body: string, depth?: string) {
    const headers = { 'content-type': 'application/xml; charset=utf-8', ...(depth && { depth }) };
    const { text, url } = await this.request(
      method,
      start,
      headers,
      `<?xml version="1.0"?>${body}`,
    );
    const answer: Xml = parser.parse(text, true).multistatus;
    if (answer === undefined) throw new DavError(502, 'no multistatus');
    const responses = ((answer.response ?? []) as Xml[]).map((response) => ({
      href: textOf(response.href),
      status:
        (response.propstat ?? []).map((part: Xml) => statusOf(part.status)).find(isBusy) ??
        statusOf(response.status),
      found: Object.assign(
        {},
        ...(response.propstat ?? [])
          .filter((part: Xml) => statusOf(part.status) < 300)
          .map((part: Xml) => part.prop),
      ) as Record<string, Xml>,
    }));
    return { url, responses, token: textOf(answer['sync-token']) };
  }

  private async request(
    method: string,
    start: URL,
    headers: Record<string, string>,
    body?: string,
  ) {
    let url = start;
    for (let hop = 0; hop <= MOST_REDIRECTS; hop += 1) {
      if (!this.trusts(url)) throw new DavError(403, `not a server of this account: ${url.host}`);
      const { authorization } = this;
      const answer = await this.send(url, { method, headers: { ...headers, authorization }, body });
      const location = answer.headers.get('location');
      if (answer.status >= 300 && answer.status < 400 && location) url = new URL(location, url);
      else if (answer.status < 300) return { ...answer, url };
      else
        throw new DavError(
          answer.status,
          /<(?:\w+:)?(valid-sync-token|no-uid-conflict)/.exec(answer.text)?.[1],
        );
    }
    throw new DavError(508, 'too many redirects');
  }
}

const props = (names: string) => `<propfind ${NAMES}><prop>${names}</prop></propfind>`;

const isGone = (status: number) => [404, 410].includes(status);
const isBusy = (status: number) => [429, 503].includes(status);

/** Some servers leave it empty where all is well. */
const statusOf = (line: Xml): number => Number(/\s(\d{3})/.exec(textOf(line))?.[1] ?? 200);
