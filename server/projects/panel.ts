import { addDays } from '../../src/records/days';
import type {
  EntradaDelPanel,
  LecturaDelPanel,
  PanelDeProyectos,
} from '../../src/records/projectPanel';
import { tasksWithEntities } from '../atlas/mentions';
import { allNames } from '../atlas/names';
import type { Database } from '../database/database';
import { type SqlText, sql } from '../database/sql';
import { localTime } from '../localTime';
import { readTexts } from '../longTexts/read';
import { withoutMark } from '../reports/lines';
import { projectsIn } from './lines';
import { activityOf, type Effort, minutesOf, withoutProject } from './month';
import { seriesOfProjects } from './series';
import { toldOf } from './told';
import { readWatchlists, type Watchlist } from './watchlists';

interface Project {
  id: number;
  nombre: string;
  aliases: string[];
  creado: string;
  /** The day on which something of it last changed. */
  last: string | null;
}

/** Minutes that a thing takes where nothing says how long it took. */
const ABOUT = { meeting: 30, line: 5, task: 15 };
/** Nobody goes through more of them. */
const MOST_PROPOSALS = 100;
/** Days without any movement after which a project counts as abandoned. */
const ABANDONED = 60;

/**
 * The projects of a workspace, what belongs to each, and how much went on in it. All of it is counted, by the days of
 * whoever asks.
 */
export async function projectPanel(
  db: Database,
  { workspaceId, userId, zone }: { workspaceId: string; userId: string; zone: string },
): Promise<PanelDeProyectos> {
  const { day: today } = localTime(new Date(), zone);
  const during: Month = {
    since: addDays(today, -29),
    dayOf: (moment) => sql`(${moment} at time zone ${zone}::text)::date`,
  };
  const projects = await readProjects(db, workspaceId, during);
  const known = new Set(projects.map(({ id }) => id));
  const open = await tasksWithEntities(db, workspaceId, {
    where: isOpen(workspaceId),
    day: during.dayOf(sql`updated_at`),
  });
  const aboutAny = (ids: ReadonlySet<number>) =>
    open.filter(({ about }) => about.some((id) => ids.has(id)));
  const names = await allNames(db, workspaceId);
  const efforts = [
    ...(await meetingsSince(db, workspaceId, during)),
    ...(await tasksSince(db, workspaceId, during, known)),
    ...(await linesSince(db, workspaceId, during, projects, names)),
  ];
  const series = await seriesOfProjects(db, workspaceId, userId);
  const seriesOf = (ids: ReadonlySet<number>) =>
    series.flatMap(({ title, project }) => (ids.has(project) ? title : []));
  const [tasksOf, effortsOf] = [byEntity(open), byEntity(efforts)];
  const all = minutesOf(efforts);
  const entries = projects.map((project): EntradaDelPanel & { isAbandoned: boolean } => {
    const { id, nombre, aliases } = project;
    const own = tasksOf(id);
    const last = [project.last ?? '', ...own.map(({ day }) => day)].sort().at(-1) || null;
    const followed = { ids: new Set([id]), creado: project.creado, last };
    const activity = activityOf(followed, effortsOf(id), { today, all });
    const tareas = own.map(idOnly);
    return {
      id,
      nombre,
      frente: null,
      tareas,
      ...activity,
      criterio_eventos: { nombres: [nombre, ...aliases], series: seriesOf(followed.ids) },
      isAbandoned: tareas.length === 0 && (activity.dias_quieto ?? 0) > ABANDONED,
    };
  });
  const watchlists = await readWatchlists(db, workspaceId);
  const followed = new Set([
    ...known,
    ...watchlists.flatMap(({ miembros }) => miembros.map(({ id }) => id)),
  ]);
  const listed = (abandoned: boolean) =>
    entries
      .filter(({ isAbandoned }) => isAbandoned === abandoned)
      .map(({ isAbandoned: _, ...entry }) => entry);
  const { members } = await db.one<{ members: number }>(sql`
    select count(*) as members from workspace_members where workspace_id = ${workspaceId}`);
  return {
    hoy: today,
    de_varios: members > 1,
    catalogo: projects.map(({ id, nombre }) => ({ id, nombre, type: 'project' })),
    proyectos: [
      ...watchlists.map((watchlist) => {
        const ids = new Set(watchlist.miembros.map(({ id }) => id));
        const entry = entryOf(watchlist, projects, efforts, today);
        const criterio_eventos = { ...entry.criterio_eventos, series: seriesOf(ids) };
        return { ...entry, criterio_eventos, tareas: aboutAny(ids).map(idOnly) };
      }),
      ...listed(false),
    ],
    abandonados: listed(true),
    huerfanas: open.filter(({ about }) => !about.some((id) => followed.has(id))).map(idOnly),
    propuestas: await db.many<{ id: number; titulo: string }>(sql`
      select item.id, item.title as titulo
      from action_items item join meetings on meetings.id = meeting_id
      where workspace_id = ${workspaceId} and meetings.deleted_at is null
        and not accepted and not discarded
        and not exists (${projectsOf(sql`action_item_entities`, sql`item_id`, sql`item.id`)})
      order by item.id desc limit ${MOST_PROPOSALS}`),
    sin_proyecto: withoutProject(efforts),
    digest: await lastDigest(db, workspaceId, projectsIn(projects, names), watchlists),
  };
}

/** What each is about, found at once: there are many projects, and far more tasks. */
function byEntity<Thing extends { about: readonly number[] }>(things: readonly Thing[]) {
  const found = new Map<number, Thing[]>();
  for (const thing of things) {
    for (const id of new Set(thing.about)) {
      const own = found.get(id);
      if (own) own.push(thing);
      else found.set(id, [thing]);
    }
  }
  return (id: number): readonly Thing[] => found.get(id) ?? [];
}

const idOnly = ({ id }: { id: number }) => ({ id });

/** The last 30 days, as those count them who ask. */
interface Month {
  since: string;
  dayOf: (moment: SqlText) => SqlText;
}

/** A watchlist has no project of its own, and so none of their ids. */
const cardOf = ({ id }: Watchlist) => -id;

function entryOf(
  watchlist: Watchlist,
  projects: readonly Project[],
  efforts: readonly Effort[],
  today: string,
): EntradaDelPanel {
  const { nombre, objetivo, creado, miembros } = watchlist;
  const ids = new Set(miembros.map(({ id }) => id));
  const moved = projects.flatMap(({ id, last }) => (ids.has(id) && last ? last : [])).sort();
  return {
    id: cardOf(watchlist),
    nombre,
    frente: { clave: `w${watchlist.id}`, origen: 'watchlist', nombre, objetivo, miembros },
    criterio_eventos: {
      nombres: [nombre, ...miembros.flatMap((member) => member.nombre ?? [])],
    },
    ...activityOf({ ids, creado, last: moved.at(-1) ?? null }, efforts, {
      today,
      all: minutesOf(efforts),
    }),
  };
}

const isOpen = (workspaceId: string) =>
  sql`tasks.workspace_id = ${workspaceId} and tasks.deleted_at is null and status in ('pending', 'wip')`;

const projectsOf = (links: SqlText, owner: SqlText, id: SqlText) => sql`
  select entity_id from ${links} join knowledge_entities project on project.id = entity_id
  where ${owner} = ${id} and type = 'project' and project.deleted_at is null`;

const readProjects = (db: Database, workspaceId: string, { dayOf }: Month) =>
  db.many<Project>(sql`
    select id, canonical_name as nombre, aliases, ${dayOf(sql`created_at`)} as creado,
      greatest(
        (select ${dayOf(sql`max(date)`)} from meeting_entities join meetings on meetings.id = meeting_id
          where entity_id = project.id and deleted_at is null),
        (select ${dayOf(sql`max(tasks.updated_at)`)} from task_entities join tasks on tasks.id = task_id
          where entity_id = project.id and deleted_at is null),
        (select ${dayOf(sql`max(documents.updated_at)`)}
          from document_entities join documents on documents.id = document_id
          where entity_id = project.id and deleted_at is null)) as last
    from knowledge_entities project
    where workspace_id = ${workspaceId} and deleted_at is null and type = 'project'
      and confianza = 'confirmada'
    order by name_key`);

const meetingsSince = (db: Database, workspaceId: string, { since, dayOf }: Month) =>
  db.many<Effort>(sql`
    select 'reuniones' as kind, id, name, ${dayOf(sql`date`)} as date,
      coalesce(nullif(duration_minutes, 0), ${ABOUT.meeting})::float8 as minutes,
      array(${projectsOf(sql`meeting_entities`, sql`meeting_id`, sql`meetings.id`)}) as projects,
      array(select entity_id from meeting_entities where meeting_id = meetings.id) as about
    from meetings
    where workspace_id = ${workspaceId} and deleted_at is null and ${dayOf(sql`date`)} >= ${since}::date`);

async function tasksSince(
  db: Database,
  workspaceId: string,
  { since, dayOf }: Month,
  projects: ReadonlySet<number>,
): Promise<Effort[]> {
  const day = dayOf(sql`completed_at`);
  const where = sql`status = 'completed' and ${day} >= ${since}::date`;
  const done = await tasksWithEntities(db, workspaceId, { where, day });
  return done.map(({ id, title, day: date, about }) => ({
    kind: 'tareas',
    id,
    name: title,
    date,
    minutes: ABOUT.task,
    projects: about.filter((each) => projects.has(each)),
    about,
  }));
}

async function linesSince(
  db: Database,
  workspaceId: string,
  { since }: Month,
  projects: readonly Project[],
  others: readonly string[],
): Promise<Effort[]> {
  const notes = await db.many<{ date: string; content: string }>(sql`
    select date, content from daily_notes where workspace_id = ${workspaceId} and date >= ${since}`);
  const named = projects.map(({ id, nombre, aliases }) => ({ id, nombre, aliases }));
  const efforts = await readTexts(
    'efforts',
    { notes, projects: named, others },
    { db, workspaceId, texts: notes.map(({ content }) => content) },
  ).catch((error) => {
    // The panel has more to tell than the lines of a note that nobody can read through.
    console.error('[panel-proyectos] notes:', error);
    return [];
  });
  return efforts.map(({ date, projects: about, lines }) => ({
    kind: 'diario',
    id: date,
    name: '',
    date,
    minutes: lines * ABOUT.line,
    count: lines,
    projects: about,
    about,
  }));
}

/** What the last digest says of each project, as plain words. */
async function lastDigest(
  db: Database,
  workspaceId: string,
  named: ReturnType<typeof projectsIn>,
  watchlists: readonly Watchlist[],
): Promise<PanelDeProyectos['digest']> {
  const digest = await db.maybe<{ fecha: string; content: string }>(sql`
    select report_date as fecha, content from reports where workspace_id = ${workspaceId}
    order by report_date desc, id desc limit 1`);
  if (!digest) return null;
  const byProject: Record<string, string[]> = {};
  for (const line of digest.content.split('\n')) {
    if (line.startsWith('#')) continue;
    for (const { project, text } of toldOf(withoutMark(line.replace(/^\s*[-*]\s+/, '')), named)) {
      byProject[project] ??= [];
      byProject[project].push(text);
    }
  }
  for (const watchlist of watchlists) {
    const lines = watchlist.miembros.flatMap(({ id }) => byProject[id] ?? []);
    if (lines.length > 0) byProject[cardOf(watchlist)] = lines;
  }
  // What was written in several notes is told of each.
  const once = Object.entries(byProject).map(([id, lines]) => [id, [...new Set(lines)]]);
  return { fecha: digest.fecha, por_tarjeta: Object.fromEntries(once) };
}

/** What the recaps tell of open tasks: that they seem to be done. */
export async function panelReading(db: Database, workspaceId: string): Promise<LecturaDelPanel> {
  return {
    hechas: await db.many(sql`
      select task_id as tarea_id, finding.title as por_que,
        json_build_object('id', meetings.id, 'nombre', name) as reunion
      from recap_findings finding
      join meetings on meetings.id = meeting_id join tasks on tasks.id = task_id
      where ${isOpen(workspaceId)} and meetings.deleted_at is null and kind = 'hito'
        and not discarded
      order by date desc, finding.id desc limit 200`),
  };
}
