import { afterAll, beforeAll, expect, test } from 'vitest';
import { type FakeNotion, startFakeNotion, words } from '../testing/fakeNotion';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let notion: FakeNotion;
let server: TestServer;
let team: Team;
beforeAll(async () => {
  notion = await startFakeNotion();
  server = await startTestServer(notion.settings);
  team = await makeTeam(server);
});
afterAll(() => Promise.all([server.stop(), notion.stop()]));

const read = (notion_token: string, fields: object) =>
  team.bruno.call('read-notion', { workspace_id: team.workspaceId, notion_token, ...fields });

test('the way back hands over a token that only this server can use, and the state that was asked with', async () => {
  const back = async (query: string) => {
    const reply = await fetch(`${server.url}/auth/v1/notion?${query}`, { redirect: 'manual' });
    return new URL(reply.headers.get('location') ?? '');
  };
  const place = await back('code=good&state=w_1');
  expect(place.pathname).toBe('/notion-callback');
  const { access_token = '', ...told } = Object.fromEntries(place.searchParams);
  expect(told).toEqual({ workspace_name: 'Casa', workspace_icon: '', state: 'w_1' });
  expect(access_token).not.toContain('secret_1');
  expect((await read(access_token, { action: 'check' })).body.data).toEqual({ bot: 'Casa' });
  expect((await read('secret_1', { action: 'check' })).body.data).toEqual({ bot: 'Casa' });
  expect((await read(`${access_token}x`, { action: 'check' })).status).toBe(400);
  expect((await back('code=good&state=e_1')).href).toMatch(/^quorvanelle:\/\/notion-oauth\?/);
  expect((await back('error=access_denied&state=w_1')).searchParams.get('error')).toBe(
    'access_denied',
  );
});

test('every page is listed, whatever their number, also while Notion is busy', async () => {
  notion.pages.push(
    ...Array.from({ length: 250 }, (_, index) => ({ id: `p${index}`, title: `Página ${index}` })),
    { id: 'b', title: 'Base', parent: 'p3', isDatabase: true },
  );
  notion.busyFor = 1;
  const { pages } = (await read('secret_1', { action: 'list' })).body.data;
  expect(pages).toHaveLength(251);
  expect(pages.at(-1)).toEqual({
    notion_id: 'b',
    parent_notion_id: 'p3',
    title: 'Base',
    is_database: true,
  });
});

test('a page becomes Markdown, and its pictures outlast those of Notion', async () => {
  const id = 'ABCDEF01-2345-6789-abcd-ef0123456789';
  const item = (text: string, more = {}) => ({
    type: 'bulleted_list_item',
    bulleted_list_item: words(text),
    ...more,
  });
  notion.pages.push({
    id: 'whole',
    title: 'Todo',
    blocks: [
      { type: 'heading_2', heading_2: words('Plan') },
      {
        type: 'paragraph',
        paragraph: {
          rich_text: [
            { plain_text: 'ver ', annotations: { bold: true } },
            {
              plain_text: 'Otra',
              href: `https://www.notion.so/casa/Otra-${id.replaceAll('-', '')}`,
            },
            { plain_text: ' y ' },
            { type: 'mention', plain_text: 'Esa', mention: { page: { id } } },
          ],
        },
      },
      item('uno', { inside: [item('dos')] }),
      { type: 'to_do', to_do: { ...words('hacer'), checked: true } },
      { type: 'image', image: { type: 'file', file: { url: notion.picture } } },
      {
        type: 'table',
        table: {},
        inside: [
          { type: 'table_row', table_row: { cells: [words('a').rich_text, words('b').rich_text] } },
          { type: 'table_row', table_row: { cells: [words('1').rich_text, words('2').rich_text] } },
        ],
      },
      { type: 'unsupported' },
      ...Array.from({ length: 120 }, (_, n) => ({ type: 'code', code: words(`línea ${n}`) })),
    ],
  });
  const { markdown } = (await read('secret_1', { action: 'page', page_id: 'whole' })).body.data;
  const reference = '#nref-abcdef0123456789abcdef0123456789';
  const address = /!\[\]\((\S+)\)/.exec(markdown)?.[1] ?? '';
  expect(markdown.split('\n\n```')[0]).toBe(
    `## Plan

**ver** [Otra](${reference}) y [Esa](${reference})

- uno
  - dos

- [x] hacer

![](${address})

| a | b |
| --- | --- |
| 1 | 2 |`,
  );
  expect(markdown).toContain('línea 119');
  notion.forget();
  const signed = await team.bruno.call('sign-assets', {
    workspace_id: team.workspaceId,
    urls: [address],
  });
  const { pathname, search } = new URL(signed.body.signed[address]);
  const kept = await fetch(server.url + pathname + search);
  expect(kept.headers.get('content-type')).toBe('image/png');
  expect((await read('secret_1', { action: 'page', page_id: 'gone' })).status).toBe(404);
});
