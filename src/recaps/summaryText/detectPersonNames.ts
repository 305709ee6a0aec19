import type { KnowledgeEntity } from '../../records/entity';
import { normalizarNombre } from '../../records/names';
import { mentionsName, wordsOf } from './personName';

/** A name in a summary that may be short for somebody of the atlas. */
export interface NameCandidate {
  id: string;
  /** As it first stands in the text. */
  rawName: string;
  rawKey: string;
  candidates: KnowledgeEntity[];
  type: string;
  _score: number;
}

interface DetectedNames {
  certain: { rawName: string; entity: KnowledgeEntity }[];
  uncertain: NameCandidate[];
}

const SHORTEST_NAME = 4;
const SHORTEST_BEGINNING = 5;
const MOST_UNCERTAIN = 6;
const DIMINUTIVES = ['cito', 'cita', 'ito', 'ita'];

/** Words that begin a sentence more often than they name somebody. */
const STOP_WORDS = new Set(
  `para por con como cuando donde sobre entre desde hasta durante todo toda todos todas hay fue ser
  esta estan este ese esa tambien ademas pero aunque porque segun luego ahora hoy ayer manana muy mas
  menos bien mal los las una uno del sus lunes martes miercoles jueves viernes sabado domingo enero
  febrero marzo abril mayo junio julio agosto septiembre octubre noviembre diciembre`.split(/\s+/),
);

/** Whom the first names in a summary stand for: what is certain, and what the person is to be asked. */
export function detectPersonNames(
  text: string,
  entities: readonly KnowledgeEntity[],
): DetectedNames {
  const found: DetectedNames = { certain: [], uncertain: [] };
  const names = capitalisedWords(text);
  if (names.size === 0) return found;
  const byFirstName = indexByFirstName(entities.filter(isFullyNamedPerson));
  const normalText = normalizarNombre(text);
  for (const [rawKey, rawName] of names) {
    const { people, isExact } = peopleCalled(rawKey, byFirstName);
    const named = people.filter(({ canonical_name }) => mentionsName(normalText, canonical_name));
    const [only] = people;
    if (named.length === 1 && named[0]) found.certain.push({ rawName, entity: named[0] });
    else if (people.length === 1 && only) {
      const type = only.type ?? 'person';
      const _score = (isExact ? 100 : 0) + rawKey.length;
      const id = `${type}:${rawKey}`;
      found.uncertain.push({ id, rawName, rawKey, candidates: [only], type, _score });
    }
  }
  found.uncertain.sort((a, b) => b._score - a._score).splice(MOST_UNCERTAIN);
  return found;
}

const isFullyNamedPerson = ({ type = 'person', canonical_name }: KnowledgeEntity) =>
  type === 'person' && normalizarNombre(canonical_name).includes(' ');

/** Each as it was first written, by its key. A word that also stands there in small letters names nobody. */
function capitalisedWords(text: string): Map<string, string> {
  const words = wordsOf(text);
  const names = new Map<string, string>();
  for (const [word] of text.matchAll(/(?<=^|[\s.!?¿¡])[A-ZÁÉÍÓÚÜÑ][a-záéíóúüñ]+/g)) {
    const key = normalizarNombre(word);
    const isWord = key.length < SHORTEST_NAME || STOP_WORDS.has(key);
    if (!isWord && !names.has(key) && !words.has(word.toLowerCase())) names.set(key, word);
  }
  return names;
}

type ByFirstName = Map<string, KnowledgeEntity[]>;

function indexByFirstName(people: readonly KnowledgeEntity[]): ByFirstName {
  const index: ByFirstName = new Map();
  const file = (name: string, person: KnowledgeEntity) =>
    index.set(name, [...(index.get(name) ?? []), person]);
  for (const person of people) {
    const [first = ''] = normalizarNombre(person.canonical_name).split(' ');
    file(first, person);
    const ending = DIMINUTIVES.find((end) => first.endsWith(end) && first.length > end.length + 2);
    if (ending) file(first.slice(0, -ending.length), person);
  }
  return index;
}

function peopleCalled(key: string, index: ByFirstName) {
  const people = new Map<string, KnowledgeEntity>();
  for (const [first, called] of index) {
    if (first !== key && !isBeginning(first, key)) continue;
    for (const person of called) people.set(String(person.id ?? person.canonical_name), person);
  }
  return { people: [...people.values()], isExact: index.has(key) };
}

/** "Santi" and "Santiago", in either order. */
const isBeginning = (a: string, b: string) =>
  Math.min(a.length, b.length) >= SHORTEST_BEGINNING && (a.startsWith(b) || b.startsWith(a));
