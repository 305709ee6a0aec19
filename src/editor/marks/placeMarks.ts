import { ambiguityLevel, type NivelDeAmbiguedad } from '../../records/ambiguity';
import { claveSinAcentos } from '../../records/names';
import { ambiguityReason } from '../../taskPieces/ambiguity';
import { urgencyHint } from '../../taskPieces/urgency';
import type { DeclaredMarker } from './declaredMarker';
import type { Likeness, Sought } from './matchSentence';
import type { EstadoDeMarca, EstadosDeLineas, IntelSentence, MarkClass } from './types';

/** What the pill before a line tells. */
export interface Mark {
  /** Where the content of its line begins. */
  at: number;
  cls: MarkClass;
  /** The class was written in the note, not inferred. */
  declarado: boolean;
  estado: EstadoDeMarca | null;
  ambiguity: NivelDeAmbiguedad | null;
  ambiguityReason: string | null;
  urgency: string | null;
  /** The sentence that it stands for; a declared line may have none. */
  sentence: IntelSentence | null;
  texto: string;
}

/** A line with everything that could mark it. */
export interface MarkedLine {
  at: number;
  marker: DeclaredMarker | null;
  /** The sentences that the line could be, in their order. */
  sentences: readonly (Sought & { likeness: Likeness })[];
}

export interface PlacedMarks {
  marks: Mark[];
  /** The emojis that a pill stands for. */
  hidden: { from: number; to: number }[];
}

const isMarkClass = (cls: string): cls is MarkClass => ['T', 'D', 'M', 'R'].includes(cls);

export function placeMarks(lines: readonly MarkedLine[], estados: EstadosDeLineas): PlacedMarks {
  const placeOf = linesOfSentences(lines);
  const all: PlacedMarks = { marks: [], hidden: [] };
  for (const line of lines) {
    const { at, marker, sentences } = line;
    const marks = sentences
      .filter(({ sentence }) => placeOf.get(sentence) === line)
      .flatMap(({ sentence }) => markOf(sentence, at, estados, marker?.cls) ?? []);
    if (marker && marker.cls !== 'R') declare(marks, marker, at, estados);
    if (marker && marks.some(({ cls }) => cls === marker.cls)) {
      all.hidden.push({ from: at + marker.from, to: at + marker.to });
    }
    all.marks.push(...marks);
  }
  return all;
}

/**
 * Each sentence goes to the first line that is it, else to one that holds it, else to one that begins like it. Many
 * lines of a note begin alike: none stands for two of those.
 */
function linesOfSentences(lines: readonly MarkedLine[]): Map<IntelSentence, MarkedLine> {
  const placeOf = new Map<IntelSentence, MarkedLine>();
  const taken = new Set<string>();
  for (const wanted of ['is', 'holds', 'begins'] as const) {
    for (const line of lines) {
      for (const { sentence, likeness, text, beginning } of line.sentences) {
        if (likeness !== wanted || placeOf.has(sentence)) continue;
        const words = wanted === 'begins' ? beginning : text;
        if (taken.has(`${line.at} ${words}`)) continue;
        placeOf.set(sentence, line);
        taken.add(`${line.at} ${text}`).add(`${line.at} ${beginning}`);
      }
    }
  }
  return placeOf;
}

export function markOf(
  sentence: IntelSentence,
  at: number,
  estados: EstadosDeLineas,
  declared?: MarkClass,
): Mark | null {
  const { cls, text, textoTarea, declarada } = sentence;
  if (!isMarkClass(cls)) return null;
  const texto = textoTarea || text;
  const estado = estadoDe(texto, estados) ?? sentence.estado ?? null;
  const isOpenTask = cls === 'T' && !estado;
  return {
    at,
    cls,
    declarado: cls === 'R' || declarada === true || cls === declared,
    estado,
    ambiguity: isOpenTask ? ambiguityLevel(sentence) : null,
    ambiguityReason: isOpenTask ? ambiguityReason(sentence) : null,
    urgency: isOpenTask ? urgencyHint({ text, dates: sentence.dates, urgent: sentence.urg }) : null,
    sentence,
    texto,
  };
}

/** What somebody wrote before a line is what it is, whatever the classifier made of it. */
function declare(marks: Mark[], marker: DeclaredMarker, at: number, estados: EstadosDeLineas) {
  const { cls, resto } = marker;
  if (marks.some((mark) => mark.cls === cls)) return;
  const [first] = marks;
  const nothingElse = { estado: null, ambiguity: null, ambiguityReason: null, urgency: null };
  if (first) {
    Object.assign(first, { cls, declarado: true }, cls !== 'T' && nothingElse);
  } else if (resto) {
    const estado = cls === 'T' ? (estadoDe(resto, estados) ?? null) : null;
    marks.push({ at, cls, declarado: true, ...nothingElse, estado, sentence: null, texto: resto });
  }
}

const estadoDe = (text: string, estados: EstadosDeLineas) =>
  estados.get(claveSinAcentos(text))?.estado;
