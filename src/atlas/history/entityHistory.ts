/*
 * Gathers the notes, recaps, documents, tasks and decisions tied to an entity into one list for
 * its history. Everything is first brought to the same HistoryEntry shape by small builders. Notes
 * and recaps act as sources: a task or decision that names one of them goes into its hijos, and
 * the rest stays at the top level. The link between the two is a text key, so the builders of
 * sources and sourceOf must write it alike.
 */
import type { RowId } from '../../backend/events';
import { traducir } from '../../i18n';
import type { Definition } from '../../records/dailyNote';
import type { KnowledgeEntity } from '../../records/entity';
import type { Meeting } from '../../records/meeting';
import { claveSinAcentos } from '../../records/names';
import { esProvisoria } from '../../records/task';
import { wholeWords } from '../../records/wholeWords';
import { origenDeTarea } from '../../taskPieces/origin';
import { dayOf } from '../entity/dates';
import { NAMING_TAG_COLOR, PROVISIONAL_TAG_COLOR } from '../entity/previews';
import type { Dossier, EntityTask } from '../entity/useDossier';

export type HistoryKind = 'note' | 'doc' | 'recap' | 'task' | 'milestone' | 'decision';

export type HistoryTarget =
  { kind: 'daily'; date: string } | { kind: 'document' | 'recap' | 'accionables'; id: RowId };

/** The note or recap that something came out of. */
interface HistorySource {
  /**
   * Must equal the key of the note or recap entry, such as "daily:2027-03-05" or "recap:7";
   * otherwise the entry isn't placed under it.
   */
  key: string;
  kind: 'note' | 'recap';
  label: string;
  target: HistoryTarget;
}

export interface HistoryEntry {
  key: string;
  kind: HistoryKind;
  /** Empty where there is none. */
  date: string;
  title: string;
  excerpt: string;
  tag?: { text: string; color: string };
  done: boolean;
  /** The title of the decision that this one changes. */
  cambia?: string | null | undefined;
  src: HistorySource | null;
  target: HistoryTarget | null;
  /** What came out of this note or recap. */
  hijos: HistoryEntry[];
}

interface Contents extends Pick<Dossier, 'notes' | 'documents' | 'definitions'> {
  /** Those that only name it. */
  naming: Dossier['documents'];
  meetings: readonly Meeting[];
  tareas: readonly EntityTask[];
  /** What is done. */
  hitos: readonly EntityTask[];
}

const EXCERPT = 180;
/** Shown of a note on each side of the name. */
const AROUND = 90;

/** Everything in which an entity shows up, the latest first, with each thing under what it came out of. */
export function buildEntityHistory(
  { canonical_name }: Pick<KnowledgeEntity, 'canonical_name'>,
  { notes, documents, naming, meetings, tareas, hitos, definitions }: Contents,
): { all: HistoryEntry[]; cuantos: number } {
  // These are the only entries that can hold others. Their order here doesn't show in the dated
  // part of the result, except between entries of the same date.
  const sources = [
    ...notes.map(({ date, snippet }) =>
      entry(`daily:${date}`, 'note', date, traducir('Nota diaria'), {
        excerpt: around(snippet, canonical_name),
        target: { kind: 'daily', date },
      }),
    ),
    ...meetings.map(({ id, name, date, created_at, summary = '' }) =>
      entry(`recap:${id}`, 'recap', dayOf(date, created_at), name || traducir('Recap'), {
        excerpt: wholeWords(summary, EXCERPT),
        target: { kind: 'recap', id },
      }),
    ),
  ];
  const others = [
    ...documents.map(ofDocument),
    ...naming.map((document) => ({
      ...ofDocument(document),
      tag: { text: traducir('mencionado'), color: NAMING_TAG_COLOR },
    })),
    ...tareas.map((task) => ofTask(task, 'task')),
    ...hitos.map((task) => ofTask(task, 'milestone')),
    ...definitions.map(ofDecision),
  ];
  // Two sources with the same key become one: the last replaces the earlier, and top is built from
  // the map so that children hang from the entry that is shown.
  const byKey = new Map(sources.map((source) => [source.key, source]));
  const top: HistoryEntry[] = [...byKey.values()];
  for (const other of others) {
    // An entry whose source isn't in the list goes to the top level. It keeps its src, so the
    // origin can still be told.
    const source = other.src && byKey.get(other.src.key);
    (source ? source.hijos : top).push(other);
  }
  // Sorts from latest to earliest by comparing text, which suits dates written year first. The
  // filter returns a new array, so top itself keeps its order.
  const dated = top.filter(({ date }) => date).sort((a, b) => b.date.localeCompare(a.date));
  // Entries without a date go last. The count takes in the children: a note with 3 tasks and a
  // lone document give (1 + 3) + 1 = 5.
  return {
    all: [...dated, ...top.filter(({ date }) => !date)],
    cuantos: sum(top.map(({ hijos }) => 1 + hijos.length)),
  };
}

/**
 * Starts from 0, so an entity without any history counts as 0.
 */
const sum = (numbers: readonly number[]) => numbers.reduce((all, each) => all + each, 0);

/**
 * Fills in what an entry lacks; more is spread last and so overrides the defaults. Each call makes
 * a new hijos array, which matters because buildEntityHistory pushes into it.
 */
const entry = (
  key: string,
  kind: HistoryKind,
  date: string,
  title: string,
  more: Partial<HistoryEntry>,
): HistoryEntry => ({
  key,
  kind,
  date,
  title,
  excerpt: '',
  done: false,
  src: null,
  target: null,
  hijos: [],
  ...more,
});

const ofDocument = ({ id, name, updated_at, excerpt = '' }: Dossier['documents'][number]) =>
  entry(`doc:${id}`, 'doc', dayOf(updated_at), name || traducir('Documento'), {
    excerpt: wholeWords(excerpt, EXCERPT),
    target: { kind: 'document', id },
  });

/**
 * Serves both open tasks and milestones; the caller gives the kind, while done is read from the
 * task's status.
 */
function ofTask(task: EntityTask, kind: 'task' | 'milestone'): HistoryEntry {
  const { destino, detalle } = origenDeTarea(task);
  const ghost = esProvisoria(task) ? task : null;
  const date = dayOf(task.due_date, ghost?.ghostDate, task.created_at);
  // Without a destino there is neither source nor target, so the task stays at the top level with
  // nothing to open.
  const src = destino && sourceOf(destino, detalle);
  return entry(`task:${task.id}`, kind, date, task.title, {
    src,
    done: task.status === 'completed',
    target: src?.target ?? null,
    ...(ghost && { tag: { text: traducir('Provisoria'), color: PROVISIONAL_TAG_COLOR } }),
  });
}

function ofDecision(decision: Definition): HistoryEntry {
  const { id, title, source_type, source_id, source_name, source_date, created_at } = decision;
  // A source_id is taken as a recap whatever source_type says. Only without one can the decision
  // come from a daily note, whose date is cut to its first ten characters: "2027-03-05T10:00:00Z"
  // gives "2027-03-05", the form used in the key of a note.
  const destino = source_id
    ? ({ kind: 'recap', id: source_id } as const)
    : source_type === 'daily_note' && source_date
      ? ({ kind: 'daily', date: source_date.slice(0, 10) } as const)
      : null;
  const src = destino && sourceOf(destino, source_name);
  const date = dayOf(decision.date, source_date, created_at);
  return entry(`decision:${id}`, 'decision', date, title || traducir('Decisión'), {
    src,
    target: src?.target ?? null,
    cambia: decision.supersedes_title,
  });
}

/**
 * The keys repeat the pattern used for the sources in buildEntityHistory and must change together
 * with it. A recap reached through its task or decision opens at accionables, whereas the recap's
 * own entry opens the recap.
 */
const sourceOf = (
  destino: { kind: 'recap'; id: RowId } | { kind: 'daily'; date: string },
  name: string | null | undefined,
): HistorySource =>
  destino.kind === 'recap'
    ? {
        key: `recap:${destino.id}`,
        kind: 'recap',
        label: name || traducir('Recap'),
        target: { kind: 'accionables', id: destino.id },
      }
    : {
        key: `daily:${destino.date}`,
        kind: 'note',
        label: traducir('Nota diaria'),
        target: destino,
      };

/** The words around the name, or the first ones where it isn't there. */
function around(text: string, name: string): string {
  const at = claveSinAcentos(text).indexOf(claveSinAcentos(name));
  // An empty name would be found at position 0, so it is checked apart and gives the opening words
  // as well.
  if (at < 0 || !name) return wholeWords(text, 160);
  const start = Math.max(0, at - AROUND);
  // A name of 5 letters at position 200 of a text of 1000 gives start 110 and end 295. Near either
  // edge the window is cut at the bounds of the text.
  const end = Math.min(text.length, at + name.length + AROUND);
  // The tail is cut before the slice because end is counted from the beginning of the text, not
  // from start.
  const words = wholeWords(text, end).slice(start);
  // The window may begin in the middle of a word, so the first run of up to 30 characters and the
  // space after it are dropped. A longer unbroken run is kept as it is.
  return start > 0 ? `…${words.replace(/^\S{0,30}\s+/, '')}` : words;
}
