/*
 * Lays out an entity's material as a tree of Markdown files plus one `data.json`, without reading
 * anything itself. `buildEntityExportZip` makes one root folder and puts the files about the
 * entity alone into it; `addMaterial` writes documents, recaps and tasks, first for the root and
 * then for each child in a folder of its own. Small helpers turn each kind of record into text,
 * and `dataOf` builds the JSON from the same input. Days and plain texts come from shared helpers,
 * so both forms agree.
 */
import type { RowId } from '../../backend/events';
import { transcriptAsMarkdown } from '../../items/export/transcriptAsMarkdown';
import { ZipFolder } from '../../items/export/ZipFolder';
import type { Definition } from '../../records/dailyNote';
import type { Document } from '../../records/document';
import type { Meeting } from '../../records/meeting';
import { plainTextOfContent } from '../../records/plainText';
import { dayOf } from '../entity/dates';
import type { EntityTask } from '../entity/useDossier';
import { exportName } from './names';

/** What an entity has of its own. */
export interface Material {
  name: string;
  type: string;
  /**
   * `content` is taken as stored and turned into plain text only when written.
   */
  documents: readonly Pick<Document, 'name' | 'content' | 'updated_at'>[];
  meetings: readonly Meeting[];
  /** Open ones. */
  tasks: readonly EntityTask[];
  /** Done ones. */
  worklog: readonly EntityTask[];
}

/**
 * The entity at the root of the archive. A child is mere `Material`, so it brings no notes,
 * relations or children of its own.
 */
export interface EntityExport extends Material {
  id: RowId;
  definitions: readonly Definition[];
  notes: readonly { date: string; snippet: string }[];
  /** `count` says how often both appear together. */
  related: readonly { name: string; type: string; count: number }[];
  /** The article about it. */
  overview: string;
  children: readonly Material[];
}

// The archive is meant to be read by outside assistants: its texts are the same in every language.

/** Everything about an entity as a folder of Markdown, and once more as JSON. */
export function buildEntityExportZip(entity: EntityExport, now = new Date()): ZipFolder {
  // Names are passed on as they are: they are either fixed words or have been through
  // `exportName`.
  const zip = new ZipFolder((name) => name);
  const root = zip.folder(exportName(entity.name, 60));
  // In UTC and to the minute: '2027-01-05T06:07:08.000Z' becomes '2027-01-05 06:07'.
  const at = now.toISOString().slice(0, 16).replace('T', ' ');
  root.file('_LEEME', '.md', readme(entity, at));
  // An article of blanks alone makes no file; the readme goes by the same test before it mentions
  // `wiki.md`.
  if (entity.overview.trim()) {
    root.file('wiki', '.md', `# ${entity.name}\n\n${entity.overview.trim()}\n`);
  }
  // Definitions are known for the entity only; for children the parameter falls back to an empty
  // list.
  addMaterial(root, entity, entity.definitions);
  if (entity.notes.length > 0) root.file('daily-notes', '.md', notesOf(entity));
  if (entity.related.length > 0) root.file('relaciones', '.md', relatedOf(entity));
  if (entity.children.length > 0) {
    const children = root.folder('hijos');
    for (const child of entity.children) {
      // Children whose names come out alike still get folders of their own: the second 'Uno'
      // becomes 'Uno (2)'.
      addMaterial(children.folder(exportName(child.name, 60)), child);
    }
  }
  root.file('data', '.json', JSON.stringify(dataOf(entity, at), null, 2));
  return zip;
}

/**
 * Works on the root and on a child's folder alike. Each part is written only if it has something
 * in it, so no empty folders or lists arise.
 */
function addMaterial(
  folder: ZipFolder,
  material: Material,
  definitions: readonly Definition[] = [],
): void {
  const { documents, meetings, tasks, worklog } = material;
  if (documents.length > 0) {
    const inside = folder.folder('documentos');
    documents.forEach((document, index) => {
      // The fallback has to come before the cleaning, as `exportName` would turn an empty name
      // into 'sin-titulo'.
      const name = exportName(document.name || 'documento');
      // The number keeps the order of the list and tells documents of one name apart: '01-Acta',
      // '02-Acta'.
      inside.file(`${ordinal(index)}-${name}`, '.md', documentText(document));
    });
  }
  if (meetings.length > 0) {
    const inside = folder.folder('recaps');
    meetings.forEach((meeting, index) => {
      const name = exportName(meeting.name || 'recap', 50);
      // Recaps without a day still get three parts in their file name, as in '01-sf-Reunion'.
      const day = dayOfMeeting(meeting) || 'sf';
      inside.file(`${ordinal(index)}-${day}-${name}`, '.md', meetingText(meeting));
    });
  }
  // The three lengths are added up, so one definition alone is enough for the file.
  if (tasks.length + worklog.length + definitions.length > 0) {
    folder.file('tareas-y-hitos', '.md', tasksText(material, definitions));
  }
}

/**
 * Counts from one and pads to two digits: index 0 gives '01', index 99 gives '100'.
 */
const ordinal = (index: number) => String(index + 1).padStart(2, '0');
/**
 * Used for the file name, the text and the JSON, so a recap bears the same day in all three.
 */
const dayOfMeeting = ({ date, created_at }: Meeting) => dayOf(date, created_at);
const textOf = ({ content }: Material['documents'][number]) => plainTextOfContent(content);
const dateOf = ({ updated_at }: Material['documents'][number]) => dayOf(updated_at);
/**
 * Cuts a timestamp down to its day, the first ten characters. Without a due date it gives null,
 * which the JSON keeps and the list of tasks leaves out.
 */
const dueOf = ({ due_date }: EntityTask) => due_date?.slice(0, 10) ?? null;

/**
 * An empty date drops its line together with the blank one before it. With a date the text runs:
 * heading, blank line, '_2027-01-02_', blank line, text.
 */
function documentText(document: Material['documents'][number]): string {
  const date = dateOf(document);
  const title = `# ${document.name || 'Documento'}\n`;
  return `${title}${date && `\n_${date}_\n`}\n${textOf(document) || '(documento sin texto)'}\n`;
}

function meetingText(meeting: Meeting): string {
  const date = dayOfMeeting(meeting);
  // Each section with text becomes four lines: heading, blank, trimmed text, blank. A missing or
  // blank one gives no lines, not even its heading, and if none is left a remark stands in.
  const sections = [
    ['## Resumen', meeting.summary],
    ['## Transcripción', transcriptAsMarkdown(meeting.transcription ?? '')],
    ['## Screen comprensión', meeting.screen_description],
  ].flatMap(([title = '', text]) => (text?.trim() ? [title, '', text.trim(), ''] : []));
  return [
    ...[`# ${meeting.name || 'Recap'}`, '', date && `_${date}_`, ''],
    ...(sections.length > 0 ? sections : ['_(recap sin contenido)_', '']),
  ].join('\n');
}

/**
 * Whatever is in `worklog` counts as done, while entries of `tasks` go by their status. One
 * pending task and one in the worklog give '2 · 1 hechas'.
 */
function tasksText({ name, tasks, worklog }: Material, definitions: readonly Definition[]): string {
  const items = [
    ...tasks.map((task) => ({ task, isDone: isDone(task) })),
    ...worklog.map((task) => ({ task, isDone: true })),
  ];
  const done = items.filter((item) => item.isDone).length;
  // Inside this callback `done` is the state of one task, not the count declared above it.
  const lines = items.map(({ task, isDone: done }) => {
    const due = dueOf(task);
    return `- [${done ? 'x' : ' '}] ${task.title || 'Tarea'}${due ? ` — ${due}` : ''}`;
  });
  // Each block ends in an empty string, which `join` turns into the blank line before the next
  // block or the newline at the end.
  return [
    ...[`# Tareas de ${name}`, ''],
    ...(items.length > 0 ? [`## Tareas (${items.length} · ${done} hechas)`, '', ...lines, ''] : []),
    ...(definitions.length > 0
      ? [
          ...[`## Definiciones / notas (${definitions.length})`, ''],
          ...definitions.map(({ title }) => `- **${title}**: `),
          '',
        ]
      : []),
  ].join('\n');
}

const isDone = ({ status }: EntityTask) => status === 'completed';

/**
 * Sorts a copy, since `sort` works in place and the JSON is to keep the order given. Dates are
 * compared as text, which puts the latest first as long as they begin with the year. Blank notes
 * are left out.
 */
const notesOf = ({ name, notes }: EntityExport) =>
  [
    ...[`# Menciones en notas diarias — ${name}`, ''],
    ...[...notes]
      .sort((a, b) => b.date.localeCompare(a.date))
      .flatMap(({ date, snippet }) =>
        snippet.trim() ? [`## ${date}`, '', snippet.trim(), ''] : [],
      ),
  ].join('\n');

/**
 * A count of 0 adds nothing: 'Eva (person)' beside 'Ana (person) — 3 co-menciones'.
 */
const relatedOf = ({ name, related }: EntityExport) =>
  [
    ...[`# Entidades relacionadas — ${name}`, ''],
    ...related.map(
      (other) =>
        `- ${other.name}${other.type && ` (${other.type})`}${other.count ? ` — ${other.count} co-menciones` : ''}`,
    ),
    '',
  ].join('\n');

function readme(
  { name, type, overview, documents, meetings, children }: EntityExport,
  at: string,
): string {
  const withChildren = children.length > 0;
  // Lines that don't apply come out as false or empty and are filtered away. The last one is empty
  // on purpose and kept by its index, so that the text ends in a newline.
  return [
    `# Export de "${name}" (${type})`,
    'Exportado desde Quorvanelle · Atlas. Esta carpeta reúne TODO el material asociado a la entidad para poder volcarlo a una IA externa.',
    `Generado: ${at}`,
    '## Contenido',
    overview.trim() && '- `wiki.md` — el artículo de la entidad, sintetizado por IA.',
    `- \`documentos/\` — ${documents.length} documento(s), en texto plano.`,
    `- \`recaps/\` — ${meetings.length} recap(s): resumen + transcripción + screen comprensión.`,
    '- `tareas-y-hitos.md` — tareas con checkbox ([x] hecha, [ ] pendiente).',
    '- `daily-notes.md` — menciones en notas diarias (histórico).',
    '- `relaciones.md` — entidades relacionadas.',
    withChildren &&
      `- \`hijos/\` — ${children.length} entidad(es) hija(s), cada una con su propio material anexo (docs, recaps, tareas).`,
    '- `data.json` — todo lo anterior estructurado en JSON.',
    '## Sugerencia de prompt',
    `> Adjunto todo el material de ${name}${withChildren ? ' y de sus entidades hijas (carpeta hijos/)' : ''}. Leé los documentos, recaps y notas, y armá un panorama cronológico de la evolución, decisiones clave, gente involucrada y próximos pasos.`,
    '',
  ]
    .filter((line, index, all) => line || index === all.length - 1)
    .join('\n');
}

/**
 * Missing texts become empty strings, so these keys are in the JSON of every recap, whether of the
 * entity or of a child.
 */
const recapData = ({ name, summary, transcription, screen_description }: Meeting) => ({
  name,
  summary: summary ?? '',
  transcription: transcription ?? '',
  screen_comprehension: screen_description ?? '',
});

const taskData = (task: EntityTask, done: boolean) => ({ title: task.title, done });

/**
 * Children are told more briefly than the entity: without dates of documents and recaps, without
 * due dates, and with open and done tasks in one list. `done` still tells those apart.
 */
function dataOf(entity: EntityExport, at: string): object {
  const { id, name, type, documents, meetings, tasks, worklog, children } = entity;
  return {
    entity: { name, type, id },
    exported_at: at,
    documents: documents.map((document) => ({
      name: document.name,
      date: dateOf(document),
      text: textOf(document),
    })),
    recaps: meetings.map((meeting) => {
      // The name is taken out to be put first again, so that the date follows it and the long
      // texts come last.
      const { name: title, ...texts } = recapData(meeting);
      return { name: title, date: dayOfMeeting(meeting), ...texts };
    }),
    tasks: tasks.map((task) => ({ ...taskData(task, isDone(task)), due_date: dueOf(task) })),
    worklog: worklog.map((task) => ({ ...taskData(task, true), due_date: dueOf(task) })),
    definitions: entity.definitions,
    daily_notes: entity.notes.map(({ date, snippet }) => ({ date, text: snippet.trim() })),
    related: entity.related,
    overview: entity.overview,
    children: children.map((child) => ({
      name: child.name,
      type: child.type,
      documents: child.documents.map((document) => ({
        name: document.name,
        text: textOf(document),
      })),
      recaps: child.meetings.map(recapData),
      tasks: [
        ...child.tasks.map((task) => taskData(task, isDone(task))),
        ...child.worklog.map((task) => taskData(task, true)),
      ],
    })),
  };
}
