import type { Canvas } from './canvas';
import type { WebClip } from './clip';
import type { Document, DocumentFile } from './document';
import type { KnowledgeEntity } from './entity';
import type { Meeting } from './meeting';
import type { Task } from './task';

/** Fields without a value are left out. */
export type NamedDocument = Pick<Document, 'id' | 'name'> & { parent_document_id?: number | null };
export type NamedMeeting = Pick<Meeting, 'id' | 'name' | 'date'>;
export type NamedTask = Pick<
  Task,
  'id' | 'title' | 'status' | 'due_date' | 'urgent' | 'backlog' | 'read_only'
>;
type NamedClip = Pick<WebClip, 'id' | 'title' | 'domain'>;
type NamedCanvas = Pick<Canvas, 'id' | 'name'> & { parent_document_id?: number | null };

/** Everything that a workspace holds, by name, the newest first. */
export interface WorkspaceNames {
  documents: NamedDocument[];
  meetings: NamedMeeting[];
  tasks: NamedTask[];
  entities: Pick<KnowledgeEntity, 'id' | 'canonical_name' | 'aliases' | 'type'>[];
  canvases: NamedCanvas[];
  files: DocumentFile[];
  clips: NamedClip[];
}

/** With the line of its text in which something was found. */
export type InText<Item> = Item & { line: string };

export interface FoundInTexts {
  daily_notes: InText<{ date: string }>[];
  documents: InText<NamedDocument>[];
  meetings: InText<NamedMeeting>[];
  tasks: InText<NamedTask>[];
  clips: InText<NamedClip>[];
  canvases: InText<NamedCanvas>[];
}

/** A document that a search of all texts answers, with the line that does. */
export type FoundDocument = { id: number; name: string; line: string };

/** A day whose note was found, with the line that has the words and the names that hold them. */
export interface FoundDay {
  date: string;
  snippet: string;
  matched_entities: string[];
}

/** A text without case and accents in which every letter keeps its place. */
export const plegar = (text: string): string =>
  text
    .normalize()
    .replace(/[^\0-\x7f]/gu, plainLetter)
    .toLowerCase();

function plainLetter(letter: string): string {
  const plain = letter.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '');
  return plain.length === letter.length ? plain : letter;
}

/** The words of what somebody searches for. */
export const palabrasDe = (query: string): string[] => plegar(query).split(/\s+/).filter(Boolean);

/**
 * How a list is searched by the texts of its rows: what answers has each word of the query in one of them. Module by
 * module, because it keeps the folded texts for as long as there are the rows.
 */
export function searchBy<Row extends object>(
  textsOf: (row: Row) => readonly (string | null | undefined)[],
): (query: string) => (row: Row) => boolean {
  const known = new WeakMap<Row, string>();
  const foldedOf = (row: Row) => {
    const folded = known.get(row) ?? plegar(textsOf(row).join('\n'));
    known.set(row, folded);
    return folded;
  };
  return (query) => {
    const words = palabrasDe(query);
    return (row) => words.length === 0 || words.every((word) => foldedOf(row).includes(word));
  };
}

/** Where a word stands in a folded text: first where it begins one of its words, else anywhere, or -1. */
export function lugarDe(word: string, folded: string): number {
  const first = folded.indexOf(word);
  for (let at = first; at >= 0; at = folded.indexOf(word, at + 1)) {
    if (empiezaPalabra(folded, at)) return at;
  }
  return first;
}

export const LETRA = /[\p{L}\p{N}]/u;

export const empiezaPalabra = (text: string, at: number): boolean =>
  at === 0 || !LETRA.test(text.charAt(at - 1));

/** The parts of a text that answer a query, as pairs of a beginning and an end. */
export function coincidencias(texto: string, query: string): [desde: number, hasta: number][] {
  const plegado = plegar(texto);
  const partes = palabrasDe(query)
    .map((palabra) => [lugarDe(palabra, plegado), palabra.length] as const)
    .filter(([desde]) => desde >= 0)
    .sort(([a], [b]) => a - b);
  const juntas: [number, number][] = [];
  for (const [desde, largo] of partes) {
    const ultima = juntas.at(-1);
    if (ultima && desde <= ultima[1]) ultima[1] = Math.max(ultima[1], desde + largo);
    else juntas.push([desde, desde + largo]);
  }
  return juntas;
}
