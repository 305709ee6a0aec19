import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Settings } from '../settings';

export interface FakePage {
  id: string;
  title: string;
  parent?: string;
  isDatabase?: boolean;
  /** As Notion tells them; one with `inside` has children. */
  blocks?: Record<string, unknown>[];
}

export interface FakeNotion {
  settings: Partial<Settings>;
  pages: FakePage[];
  /** Where its own pictures lie, until it forgets them. */
  picture: string;
  forget(): void;
  /** How many requests it sends away before it answers the next one. */
  busyFor: number;
  stop(): Promise<void>;
}

export const words = (text: string, more: object = {}) => ({
  rich_text: [{ type: 'text', plain_text: text, href: null, annotations: {}, ...more }],
});

const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

/** Notion as far as an import asks it: lists come a hundred at a time. */
export async function startFakeNotion(): Promise<FakeNotion> {
  const pages: FakePage[] = [];
  let hasPicture = true;
  const inside = new Map<string, Record<string, unknown>[]>();

  const some = (all: readonly unknown[], cursor: string | null | undefined) => {
    const from = Number(cursor) || 0;
    const has_more = all.length > from + 100;
    const next_cursor = has_more ? `${from + 100}` : null;
    return { results: all.slice(from, from + 100), has_more, next_cursor };
  };
  const told = ({ id, title, parent, isDatabase }: FakePage) => {
    const name = [{ plain_text: title }];
    const above = parent ? { type: 'page_id', page_id: parent } : { type: 'workspace' };
    return isDatabase
      ? { object: 'database', id, parent: above, title: name }
      : { object: 'page', id, parent: above, properties: { x: { type: 'title', title: name } } };
  };
  const blocksOf = (id: string) =>
    (inside.get(id) ?? pages.find((page) => page.id === id)?.blocks)?.map(
      ({ inside: children, ...block }, index) => {
        const own = `${id}.${index}`;
        if (children) inside.set(own, children as Record<string, unknown>[]);
        return { id: own, has_children: Boolean(children), ...block };
      },
    );

  const http = createServer(async (request, response) => {
    const url = new URL(request.url ?? '', 'http://x');
    const answer = (status: number, body: unknown = {}, headers = {}) =>
      response
        .writeHead(status, { 'content-type': 'application/json', ...headers })
        .end(JSON.stringify(body));
    let text = '';
    for await (const part of request) text += part;
    if (url.pathname === '/picture.png') {
      return hasPicture
        ? response.writeHead(200, { 'content-type': 'image/png' }).end(PIXEL)
        : answer(403);
    }
    if (url.pathname === '/v1/oauth/authorize') {
      const back = new URL(url.searchParams.get('redirect_uri') ?? '');
      back.searchParams.set('code', 'good');
      back.searchParams.set('state', url.searchParams.get('state') ?? '');
      return response.writeHead(302, { location: back.href }).end();
    }
    if (url.pathname === '/v1/oauth/token') {
      const isGood = JSON.parse(text).code === 'good';
      return isGood
        ? answer(200, { access_token: 'secret_1', workspace_name: 'Casa' })
        : answer(400, { error: 'invalid_grant' });
    }
    if (request.headers.authorization !== 'Bearer secret_1') return answer(401);
    if (fake.busyFor > 0) {
      fake.busyFor -= 1;
      return answer(429, {}, { 'retry-after': '1' });
    }
    if (url.pathname === '/v1/users/me') return answer(200, { bot: { workspace_name: 'Casa' } });
    if (url.pathname === '/v1/search') {
      return answer(200, some(pages.map(told), JSON.parse(text).start_cursor));
    }
    const id = /^\/v1\/blocks\/(.+)\/children$/.exec(url.pathname)?.[1];
    const blocks = id && blocksOf(decodeURIComponent(id));
    return blocks ? answer(200, some(blocks, url.searchParams.get('start_cursor'))) : answer(404);
  }).listen(0, '127.0.0.1');
  await new Promise((resolve) => http.once('listening', resolve));
  const address = `http://127.0.0.1:${(http.address() as AddressInfo).port}`;

  const fake: FakeNotion = {
    settings: {
      notionUrl: address,
      notionClientId: 'quorvanelle',
      notionClientSecret: 'secret',
      clipsFromOwnNetwork: true,
    },
    pages,
    picture: `${address}/picture.png?signed=1`,
    forget: () => {
      hasPicture = false;
    },
    busyFor: 0,
    stop: () => new Promise((resolve) => http.close(() => resolve())),
  };
  return fake;
}
