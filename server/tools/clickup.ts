import { z } from 'zod';
import { type ExternalStatus, esElMismoEstado } from '../../src/records/outsideTools';
import type { CategoriaExterna } from '../../src/records/task';
import { askTool } from './ask';
import type { PlaceAddress, RemoteFields, RemoteTask, Tool, ToolSession } from './tool';

/** ClickUp, by its public interface: a "team" is a workspace there, and a place is a list. */
export const clickup: Tool = {
  name: 'clickup',
  client: ({ clickupClientId: id, clickupClientSecret: secret }) =>
    id && secret ? { id, secret } : null,
  address: ({ clickupUrl }) => `${clickupUrl}/api`,

  authorizationUrl(settings, { state, returnTo }) {
    const asked = { client_id: settings.clickupClientId ?? '', redirect_uri: returnTo, state };
    return `${settings.clickupSignInUrl}/api?${new URLSearchParams(asked)}`;
  },
  async tokensFor(settings, { code }) {
    const { clickupClientId, clickupClientSecret } = settings;
    const body = { client_id: clickupClientId, client_secret: clickupClientSecret, code };
    const url = `${settings.clickupUrl}/api/v2/oauth/token`;
    const { access_token } = await askTool(z.object({ access_token: z.string() }), url, {
      method: 'POST',
      body,
    });
    return { access: access_token };
  },

  async whoAmI(session) {
    const { user } = await session.ask(z.object({ user: person }), 'GET', '/v2/user');
    return { id: user.id, name: user.username ?? user.email ?? '' };
  },
  async sites(session) {
    const { teams } = await session.ask(z.object({ teams: z.array(named) }), 'GET', '/v2/team');
    return teams.map(({ id, name }) => ({ external_id: id, name }));
  },
  async places(session, { external_id: team }) {
    const { spaces } = await session.ask(
      z.object({ spaces: z.array(named) }),
      'GET',
      `/v2/team/${segment(team)}/space?archived=false`,
    );
    const found = [];
    for (const { id, name: space_name } of spaces) {
      const inSpace = `/v2/space/${segment(id)}`;
      const loose = await session.ask(lists, 'GET', `${inSpace}/list?archived=false`);
      const { folders } = await session.ask(
        z.object({ folders: z.array(named.extend(lists.shape)) }),
        'GET',
        `${inSpace}/folder?archived=false`,
      );
      found.push(
        ...loose.lists.map((list) => ({ ...list, space_name })),
        ...folders.flatMap(({ name, lists: inside }) =>
          inside.map((list) => ({ ...list, space_name, folder_name: name })),
        ),
      );
    }
    return found.map(({ id, ...place }) => ({ ...place, external_id: id }));
  },
  async placeDetails(session, place) {
    return { statuses: (await statusesOf(session, place)).map(asExternal) };
  },

  async *tasksSince(session, place, since) {
    const query = new URLSearchParams({
      subtasks: 'true',
      include_markdown_description: 'true',
      include_closed: String(since !== null),
      order_by: 'updated',
      ...(since ? { date_updated_gt: String(Date.parse(since) - 1) } : {}),
    });
    for (let page = 0; ; page += 1) {
      query.set('page', String(page));
      const { tasks, last_page } = await session.ask(
        z.object({ tasks: z.array(task), last_page: z.boolean().optional() }),
        'GET',
        `/v2/list/${segment(place.external_id)}/task?${query}`,
      );
      yield tasks.map((each) => asRemote(each, session));
      if (last_page ?? tasks.length < 100) return;
    }
  },
  async create(session, place, fields) {
    const path = `/v2/list/${segment(place.external_id)}/task`;
    const created = await session.ask(z.object({ id }), 'POST', path, written(fields));
    return asRemote(await taskOf(session, created.id), session);
  },
  async change(session, _place, taskId, fields) {
    await session.ask(z.unknown(), 'PUT', `/v2/task/${segment(taskId)}`, written(fields));
    return asRemote(await taskOf(session, taskId), session);
  },
  async move(session, place, taskId) {
    const { status: now } = await taskOf(session, taskId);
    // A status that the new list doesn't have becomes its first one of the same kind.
    const there = await statusesOf(session, place);
    const next =
      there.find((each) => esElMismoEstado(each.status, now.status)) ??
      there.find((each) => categoryOf(each) === categoryOf(now)) ??
      there[0];
    const team = segment(place.site.external_id);
    await session.ask(
      z.unknown(),
      'PUT',
      `/v3/workspaces/${team}/tasks/${segment(taskId)}/home_list/${segment(place.external_id)}`,
      now.id && next?.id
        ? { status_mappings: [{ source_status: now.id, destination_status: next.id }] }
        : {},
    );
    return asRemote(await taskOf(session, taskId), session);
  },
};

const segment = encodeURIComponent;
const id = z.coerce.string();
const named = z.object({ id, name: z.string() });
const lists = z.object({ lists: z.array(named) });
const person = z.object({ id, username: z.string().nullish(), email: z.string().nullish() });
const status = z.object({
  id: z.string().nullish(),
  status: z.string(),
  color: z.string().nullish(),
  type: z.string().nullish(),
});
const moment = z.coerce.number().nullish();
const task = z.object({
  id,
  name: z.string(),
  markdown_description: z.string().nullish(),
  description: z.string().nullish(),
  status,
  due_date: moment,
  start_date: moment,
  date_updated: moment,
  assignees: z.array(person).default([]),
});

const taskOf = (session: ToolSession, taskId: string) =>
  session.ask(task, 'GET', `/v2/task/${segment(taskId)}?include_markdown_description=true`);

async function statusesOf(session: ToolSession, { external_id }: PlaceAddress) {
  const shape = z.object({ statuses: z.array(status).default([]) });
  return (await session.ask(shape, 'GET', `/v2/list/${segment(external_id)}`)).statuses;
}

const CATEGORIES: Record<string, CategoriaExterna> = {
  custom: 'en_curso',
  done: 'hecha',
  closed: 'hecha',
};

const categoryOf = ({ type }: z.infer<typeof status>): CategoriaExterna =>
  CATEGORIES[type ?? ''] ?? 'pendiente';

const asExternal = (found: z.infer<typeof status>): ExternalStatus => ({
  nombre: found.status,
  color: found.color ?? null,
  categoria: categoryOf(found),
});

function asRemote(found: z.infer<typeof task>, { accountId }: ToolSession): RemoteTask {
  return {
    id: found.id,
    fields: {
      title: found.name,
      description: found.markdown_description ?? found.description ?? '',
      due_date: dayOf(found.due_date),
      start_date: dayOf(found.start_date),
      estado: found.status.status,
    },
    status: asExternal(found.status),
    updated: new Date(found.date_updated ?? Date.now()).toISOString(),
    isMine: found.assignees.some((each) => each.id === accountId),
  };
}

const HOUR = 3_600_000;

/** A day without an hour is stored as its four in the morning, wherever the person lives. */
function dayOf(value: number | null | undefined): string | null {
  return value ? new Date(value + 8 * HOUR).toISOString().slice(0, 10) : null;
}

const momentOf = (day: string | null | undefined) =>
  day ? Date.parse(`${day}T12:00:00Z`) : (day as null | undefined);

function written({ title, description, due_date, start_date, estado }: RemoteFields): object {
  return {
    name: title,
    markdown_content: description,
    status: estado,
    due_date: momentOf(due_date),
    ...(due_date ? { due_date_time: false } : {}),
    start_date: momentOf(start_date),
    ...(start_date ? { start_date_time: false } : {}),
  };
}
