import { z } from 'zod';
import { localTimeAt, momentOf } from '../../src/records/calendar/zones';
import { type ExternalStatus, esElMismoEstado } from '../../src/records/outsideTools';
import type { CategoriaExterna } from '../../src/records/task';
import { knownZone } from '../localTime';
import { askTool, onceCreated } from './ask';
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

  async *tasksSince(session, place, { since, from }) {
    const query = new URLSearchParams({
      subtasks: 'true',
      include_markdown_description: 'true',
      include_closed: String(since !== null),
      order_by: 'updated',
      // The oldest first: a task that is changed meanwhile comes again, and none is left out.
      reverse: 'true',
    });
    const clocks = await clocksOf(session);
    let after = Date.parse(from || since || '') || 0;
    for (let page = 0; ; ) {
      if (after) query.set('date_updated_gt', String(after - 1));
      query.set('page', String(page));
      const { tasks, last_page } = await session.ask(
        z.object({ tasks: z.array(task), last_page: z.boolean().optional() }),
        'GET',
        `/v2/list/${segment(place.external_id)}/task?${query}`,
      );
      yield tasks.map((each) => asRemote(each, session, clocks));
      if (last_page ?? tasks.length < 100) return;
      // Many may have been changed at once.
      const last = Math.max(after, ...tasks.map(({ date_updated }) => date_updated ?? 0));
      page = last > after ? 0 : page + 1;
      after = last;
    }
  },
  async task(session, _place, taskId) {
    return asRemote(await taskOf(session, taskId), session, await clocksOf(session));
  },
  async create(session, place, fields) {
    const path = `/v2/list/${segment(place.external_id)}/task`;
    const created = await session.ask(z.object({ id }), 'POST', path, written(fields));
    return onceCreated(clickup.task(session, place, created.id));
  },
  async change(session, place, taskId, fields) {
    const isDated = fields.due_date || fields.start_date;
    const hours = isDated
      ? hoursOf(await taskOf(session, taskId), await clocksOf(session))
      : undefined;
    await session.ask(z.unknown(), 'PUT', `/v2/task/${segment(taskId)}`, written(fields, hours));
    return clickup.task(session, place, taskId);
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
    return clickup.task(session, place, taskId);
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
  list: named.partial({ name: true }),
  archived: z.boolean().nullish(),
  creator: z.object({ id }).nullish(),
  date_created: moment,
  date_updated: moment,
  date_done: moment,
  date_closed: moment,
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

function asRemote(
  found: z.infer<typeof task>,
  { accountId }: ToolSession,
  clocks: Clocks,
): RemoteTask {
  const updated = found.date_updated ?? Date.now();
  const isOver = categoryOf(found.status) === 'hecha';
  return {
    id: found.id,
    fields: {
      title: found.name,
      description: found.markdown_description ?? found.description ?? '',
      due_date: dayOf(found.due_date, clocks),
      start_date: dayOf(found.start_date, clocks),
      estado: found.status.status,
    },
    status: asExternal(found.status),
    place: found.list.id,
    created: new Date(found.date_created ?? updated).toISOString(),
    creator: found.creator?.id ?? '',
    updated: new Date(updated).toISOString(),
    closed: isOver ? new Date(found.date_done ?? found.date_closed ?? updated).toISOString() : null,
    isArchived: found.archived ?? false,
    isMine: found.assignees.some((each) => each.id === accountId),
  };
}

interface Clocks {
  /** Of the account that asks. */
  own: string;
  all: readonly string[];
}

const clocks = new WeakMap<ToolSession, Promise<Clocks>>();

function clocksOf(session: ToolSession): Promise<Clocks> {
  const known = clocks.get(session) ?? readClocks(session);
  clocks.set(session, known);
  return known;
}

async function readClocks(session: ToolSession): Promise<Clocks> {
  const shape = z.object({ user: z.object({ timezone: z.string().nullish() }) });
  const { user } = await session.ask(shape, 'GET', '/v2/user');
  const own = knownZone(user.timezone ?? session.zones[0]);
  return { own, all: [own, ...session.zones] };
}

/**
 * A day without an hour is stored as its four in the morning where its author lives, and nothing tells it
 * from that hour: any other moment has an hour that somebody chose.
 */
function localOf(value: number, { own, all }: Clocks): { day: string; time: string | null } {
  const whole = all.map((zone) => localTimeAt(value, zone)).find(({ time }) => time === '04:00');
  return whole ? { day: whole.day, time: null } : localTimeAt(value, own);
}

const LAST_MOMENT = 8.64e15;

function dayOf(value: number | null | undefined, known: Clocks): string | null {
  if (!value) return null;
  return Math.abs(value) < LAST_MOMENT ? localOf(value, known).day : String(value);
}

type Dated = 'due_date' | 'start_date';
type Hours = Record<Dated, string | null> & { zone: string };

/** Which hours the dates of a task have: on another day they stay as they are. */
const hoursOf = (found: z.infer<typeof task>, known: Clocks): Hours => ({
  zone: known.own,
  due_date: found.due_date ? localOf(found.due_date, known).time : null,
  start_date: found.start_date ? localOf(found.start_date, known).time : null,
});

function dated(name: Dated, day: string | null | undefined, hours: Hours | undefined): object {
  if (!day) return { [name]: day };
  const time = hours?.[name];
  return {
    [name]: time ? momentOf({ day, time }, hours.zone) : Date.parse(`${day}T12:00:00Z`),
    [`${name}_time`]: Boolean(time),
  };
}

const written = (
  { title, description, due_date, start_date, estado }: RemoteFields,
  hours?: Hours,
): object => ({
  name: title,
  markdown_content: description,
  status: estado,
  ...dated('due_date', due_date, hours),
  ...dated('start_date', start_date, hours),
});
