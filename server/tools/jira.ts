import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';
import { type ExternalStatus, esElMismoEstado } from '../../src/records/outsideTools';
import type { CategoriaExterna } from '../../src/records/task';
import type { Settings } from '../settings';
import { askTool, onceCreated, ToolError } from './ask';
import type { PlaceAddress, RemoteFields, RemoteTask, Tokens, Tool, ToolSession } from './tool';

/** Jira Cloud, by its public interface: a site, and in it projects with their issues. */
export const jira: Tool = {
  name: 'jira',
  client: ({ jiraClientId: id, jiraClientSecret: secret }) =>
    id && secret ? { id, secret } : null,
  address: ({ jiraUrl }) => jiraUrl,

  authorizationUrl(settings, { state, returnTo }) {
    const asked = {
      audience: 'api.atlassian.com',
      client_id: settings.jiraClientId ?? '',
      scope: 'read:jira-work write:jira-work read:jira-user offline_access',
      redirect_uri: returnTo,
      state,
      response_type: 'code',
      prompt: 'consent',
    };
    return `${settings.jiraSignInUrl}/authorize?${new URLSearchParams(asked)}`;
  },
  tokensFor: (settings, { code, returnTo }) =>
    tokens(settings, { grant_type: 'authorization_code', code, redirect_uri: returnTo }),
  renew: (settings, { refresh }) =>
    tokens(settings, { grant_type: 'refresh_token', refresh_token: refresh }),

  async whoAmI(session) {
    const [site] = await jira.sites(session);
    if (!site) throw new ToolError('sin_permiso', 'Esa cuenta no tiene ningún sitio de Jira.');
    const shape = z.object({ accountId: z.string(), displayName: z.string().default('') });
    const found = await session.ask(shape, 'GET', `${apiOf(site)}/myself`);
    return { id: found.accountId, name: found.displayName };
  },
  async sites(session) {
    const shape = z.array(z.object({ id: z.string(), name: z.string(), url: z.string() }));
    const sites = await session.ask(shape, 'GET', '/oauth/token/accessible-resources');
    return sites.map(({ id, ...site }) => ({ ...site, external_id: id }));
  },
  async places(session, site) {
    const found: z.infer<typeof projects>['values'] = [];
    for (let last = false; !last; ) {
      const path = `${apiOf(site)}/project/search?maxResults=50&startAt=${found.length}`;
      const { values, isLast } = await session.ask(projects, 'GET', path);
      found.push(...values);
      last = (isLast ?? true) || values.length === 0;
    }
    return found.map(({ id, key, name, projectCategory }) => ({
      external_id: id,
      key,
      name,
      category: projectCategory?.name,
    }));
  },
  async placeDetails(session, place) {
    const api = apiOf(place.site);
    const project = encodeURIComponent(place.external_id);
    const byType = await session.ask(
      z.array(z.object({ statuses: z.array(status) })),
      'GET',
      `${api}/project/${project}/statuses`,
    );
    const statuses = new Map(
      byType.flatMap(({ statuses: found }) => found).map((each) => [each.name, asExternal(each)]),
    );
    const types = await session.ask(
      issueTypes,
      'GET',
      `${api}/issue/createmeta/${project}/issuetypes`,
    );
    const usable = types.issueTypes.filter(({ subtask }) => !subtask);
    const type = usable.find(({ name }) => /^(task|tarea)$/i.test(name)) ?? usable[0];
    const { fields } = type
      ? await session.ask(
          fieldsOfType,
          'GET',
          `${api}/issue/createmeta/${project}/issuetypes/${encodeURIComponent(type.id)}`,
        )
      : { fields: [] };
    return {
      statuses: [...statuses.values()],
      issue_type: type?.id,
      required: fields
        .filter(({ required, hasDefaultValue }) => required && !hasDefaultValue)
        .filter(({ fieldId }) => !FILLED.has(fieldId))
        .map(({ name }) => name),
    };
  },

  async *tasksSince(session, place, { since, from }) {
    const project = place.external_id.replaceAll(/\D/g, '');
    const which = [
      `project = ${project}`,
      ...(since ? [] : ['(statusCategory != Done OR statusCategoryChangedDate >= -30d)']),
      ...(from || since ? [`updated >= -${minutesSince(from || since || '')}m`] : []),
    ];
    const jql = `${which.join(' AND ')} ORDER BY updated ASC`;
    let nextPageToken: string | null | undefined;
    do {
      const page = await session.ask(issues, 'POST', `${apiOf(place.site)}/search/jql`, {
        jql,
        maxResults: 100,
        fields: FIELDS,
        properties: [MARK],
        ...(nextPageToken ? { nextPageToken } : {}),
      });
      yield page.issues.map((each) => asRemote(each, place, session));
      nextPageToken = page.nextPageToken;
    } while (nextPageToken);
  },
  task: (session, place, id) => issueOf(session, place, id),
  async create(session, place, { estado, ...fields }, mark) {
    const path = `${apiOf(place.site)}/issue`;
    const filled = Object.entries(written(fields)).filter(([, value]) => value);
    const { answer, refused } = await withoutRefused(
      {
        ...Object.fromEntries(filled),
        project: { id: place.external_id },
        issuetype: { id: place.issue_type },
      },
      (accepted) =>
        session.ask(z.object({ id: z.string() }), 'POST', path, {
          fields: accepted,
          properties: [{ key: MARK, value: mark }],
        }),
    );
    const id = answer?.id ?? '';
    const created = { ...(await onceCreated(issueOf(session, place, id))), refused };
    if (!estado || esElMismoEstado(estado, created.status.nombre)) return created;
    try {
      await passTo(session, `${path}/${id}`, estado);
    } catch (error) {
      // It exists by now, where the workflow has it begin.
      if (error instanceof ToolError && error.trouble === 'rechazo') return created;
      return onceCreated(Promise.reject(error));
    }
    return { ...(await onceCreated(issueOf(session, place, id))), refused };
  },
  async change(session, place, id, { estado, ...fields }) {
    const path = `${apiOf(place.site)}/issue/${encodeURIComponent(id)}`;
    const { refused } = await withoutRefused(written(fields), (accepted) =>
      session.ask(z.unknown(), 'PUT', path, { fields: accepted }),
    );
    if (estado) await passTo(session, path, estado);
    return { ...(await issueOf(session, place, id)), refused };
  },
  async move(session, place, id) {
    const bulk = `${siteOf(place.site)}/rest/api/3/bulk`;
    const target = `${place.external_id},${place.issue_type}`;
    const { taskId } = await session.ask(
      z.object({ taskId: z.coerce.string() }),
      'POST',
      `${bulk}/issues/move`,
      {
        sendBulkNotification: false,
        targetToSourcesMapping: {
          [target]: {
            issueIdsOrKeys: [id],
            inferClassificationDefaults: true,
            inferFieldDefaults: true,
            inferStatusDefaults: true,
            inferSubtaskTypeDefault: true,
          },
        },
      },
    );
    await finished(session, `${bulk}/queue/${encodeURIComponent(taskId)}`);
    return issueOf(session, place, id);
  },
};

async function tokens(settings: Settings, asked: object): Promise<Tokens> {
  const shape = z.object({ access_token: z.string(), refresh_token: z.string().optional() });
  const answer = await askTool(shape, `${settings.jiraSignInUrl}/oauth/token`, {
    method: 'POST',
    body: { ...asked, client_id: settings.jiraClientId, client_secret: settings.jiraClientSecret },
  });
  return { access: answer.access_token, refresh: answer.refresh_token };
}

const siteOf = ({ external_id }: { external_id: string }) =>
  `/ex/jira/${encodeURIComponent(external_id)}`;

/** The second version takes and gives descriptions as text. */
const apiOf = (site: { external_id: string }) => `${siteOf(site)}/rest/api/2`;

/** What a task brings along into a new issue. */
const OWN = ['summary', 'description', 'duedate', 'status', 'updated', 'assignee', 'issuetype'];
const FILLED = new Set([...OWN, 'project', 'reporter']);

const FIELDS = [...OWN, 'parent', 'project', 'created', 'creator', 'statuscategorychangedate'];

/** A property of the issue, which people don't see. */
const MARK = 'quorvanelle.asked';

/**
 * Minutes back from now mean the same wherever the person who connected it lives. Ten more, since no two
 * clocks agree.
 */
const minutesSince = (moment: string): number =>
  Math.max(1, Math.ceil((Date.now() - Date.parse(moment)) / 60_000) + 10);

const projects = z.object({
  values: z.array(
    z.object({
      id: z.string(),
      key: z.string(),
      name: z.string(),
      projectCategory: z.object({ name: z.string() }).nullish(),
    }),
  ),
  isLast: z.boolean().optional(),
});

const status = z.object({
  name: z.string(),
  statusCategory: z.object({ key: z.string() }).nullish(),
});

const issueTypes = z.object({
  issueTypes: z.array(
    z.object({ id: z.string(), name: z.string(), subtask: z.boolean().default(false) }),
  ),
});

const fieldsOfType = z.object({
  fields: z
    .array(
      z.object({
        fieldId: z.string(),
        name: z.string(),
        required: z.boolean().default(false),
        hasDefaultValue: z.boolean().default(false),
      }),
    )
    .default([]),
});

/** Epics stand one level above what is done for them. */
const issueType = z.object({ hierarchyLevel: z.number().default(0) }).nullish();
const isEpic = (type: z.infer<typeof issueType>) => (type?.hierarchyLevel ?? 0) > 0;

const issue = z.object({
  id: z.string(),
  key: z.string(),
  properties: z.record(z.string(), z.unknown()).nullish(),
  fields: z.object({
    summary: z.string(),
    description: z.string().nullish(),
    duedate: z.string().nullish(),
    status,
    project: z.object({ id: z.string() }),
    created: z.string(),
    creator: z.object({ accountId: z.string() }).nullish(),
    updated: z.string(),
    statuscategorychangedate: z.string().nullish(),
    assignee: z.object({ accountId: z.string() }).nullish(),
    issuetype: issueType,
    parent: z
      .object({ id: z.string(), fields: z.object({ summary: z.string(), issuetype: issueType }) })
      .nullish(),
  }),
});
const issues = z.object({ issues: z.array(issue), nextPageToken: z.string().nullish() });

const CATEGORIES: Record<string, CategoriaExterna> = { indeterminate: 'en_curso', done: 'hecha' };

const asExternal = ({ name, statusCategory }: z.infer<typeof status>): ExternalStatus => ({
  nombre: name,
  color: null,
  categoria: CATEGORIES[statusCategory?.key ?? ''] ?? 'pendiente',
});

function asRemote(
  { id, key, fields, properties }: z.infer<typeof issue>,
  { site }: PlaceAddress,
  { accountId }: ToolSession,
): RemoteTask {
  const { parent } = fields;
  const mark = properties?.[MARK];
  return {
    id,
    key,
    url: `${site.url ?? ''}/browse/${encodeURIComponent(key)}`,
    fields: {
      title: fields.summary,
      description: fields.description ?? '',
      due_date: fields.duedate ?? null,
      estado: fields.status.name,
    },
    status: asExternal(fields.status),
    place: fields.project.id,
    created: new Date(fields.created).toISOString(),
    creator: fields.creator?.accountId ?? '',
    mark: typeof mark === 'string' ? mark : null,
    updated: new Date(fields.updated).toISOString(),
    closed: closedAt(fields),
    isMine: fields.assignee?.accountId === accountId,
    isEpic: isEpic(fields.issuetype),
    epic:
      parent && isEpic(parent.fields.issuetype)
        ? { id: parent.id, name: parent.fields.summary }
        : null,
  };
}

const closedAt = ({ status: now, ...fields }: z.infer<typeof issue>['fields']): string | null =>
  asExternal(now).categoria === 'hecha'
    ? new Date(fields.statuscategorychangedate ?? fields.updated).toISOString()
    : null;

const issueOf = async (session: ToolSession, place: PlaceAddress, id: string) => {
  const path = `${apiOf(place.site)}/issue/${encodeURIComponent(id)}?fields=${FIELDS}&properties=${MARK}`;
  return asRemote(await session.ask(issue, 'GET', path), place, session);
};

/** An issue has one line for its title. */
const written = ({ title, description, due_date }: RemoteFields) => ({
  summary: title?.replaceAll(/\s+/g, ' ').slice(0, 255),
  description,
  duedate: due_date,
});

/**
 * Not every project has every field on its screens. What Jira refuses of a change is left out, and what is left
 * goes there.
 */
async function withoutRefused<Answer>(
  fields: object,
  send: (fields: object) => Promise<Answer>,
): Promise<{ answer?: Answer; refused?: string | undefined }> {
  const given = Object.entries(fields).filter(([, value]) => value !== undefined);
  if (given.length === 0) return {};
  try {
    return { answer: await send(Object.fromEntries(given)) };
  } catch (error) {
    const reasons = (error instanceof ToolError && error.details.fields) || {};
    const accepted = given.filter(([name]) => !Object.hasOwn(reasons, name));
    if (!(error instanceof ToolError) || accepted.length === given.length) throw error;
    const { answer } = await withoutRefused(Object.fromEntries(accepted), send);
    return { answer, refused: error.message };
  }
}

/** A status is reached by the ways that the project's workflow has. */
async function passTo(session: ToolSession, issuePath: string, name: string): Promise<void> {
  const shape = z.object({ transitions: z.array(z.object({ id: z.string(), to: status })) });
  const { transitions } = await session.ask(shape, 'GET', `${issuePath}/transitions`);
  const way = transitions.find(({ to }) => esElMismoEstado(to.name, name));
  if (!way) throw new ToolError('rechazo', `El flujo del proyecto no deja pasar a «${name}».`);
  await session.ask(z.unknown(), 'POST', `${issuePath}/transitions`, {
    transition: { id: way.id },
  });
}

const LOOKS = 30;

async function finished(session: ToolSession, path: string): Promise<void> {
  const shape = z.object({
    status: z.string(),
    failedAccessibleIssues: z.record(z.string(), z.array(z.string())).nullish(),
  });
  for (let look = 0; look < LOOKS; look += 1) {
    const { status: state, failedAccessibleIssues } = await session.ask(shape, 'GET', path);
    const failures = Object.values(failedAccessibleIssues ?? {}).flat();
    if (failures.length > 0) throw new ToolError('rechazo', failures.join(' ').slice(0, 300));
    if (state === 'COMPLETE') return;
    if (state !== 'ENQUEUED' && state !== 'RUNNING') break;
    await wait(Math.min(2000, 100 * 2 ** look));
  }
  throw new ToolError('ocupada', 'Jira no terminó de mover el issue.');
}
