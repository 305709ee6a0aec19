import type { DetectedEntities } from '../dailyNote';
import { classifyNote, type NoteToRead } from './classify';
import { nameFinder } from './names';
import type { ClassifiedSentence, FoundNames, IntelligenceItem } from './types';

/** What a day's note holds, as the panel shows it and the closing of the day takes it over. */
export interface DayFindings {
  tasks: IntelligenceItem[];
  /** Decisions. */
  definitions: IntelligenceItem[];
  /** What was already done. */
  worklog: IntelligenceItem[];
  entities: DetectedEntities;
}

export interface NoteReading extends DayFindings {
  /** The lines that are something, in their order. */
  sentences: ClassifiedSentence[];
}

export function readNote(note: NoteToRead): NoteReading {
  const { sentences, entities } = classifyNote(note);
  const entidadesDelRenglon = lineNames(entities, sentences);
  const marked = sentences.filter(({ cls }) => cls === 'T' || cls === 'D' || cls === 'M');
  const itemsOf = (wanted: string, itemOf: typeof taskOf) =>
    marked
      .filter(({ cls }) => cls === wanted)
      .map((sentence) => itemOf(sentence, entidadesDelRenglon(sentence)));
  const { people, projects, orgs: organizations } = entities;
  return {
    sentences: marked,
    tasks: itemsOf('T', taskOf),
    definitions: itemsOf('D', itemOf),
    worklog: itemsOf('M', itemOf),
    entities: { people, projects, organizations },
  };
}

/**
 * Whom and what a line is about: those whom it names, or one of the lines that it hangs from. A list below
 * another task is about something else, unless it is a part of that task.
 */
function lineNames(detected: FoundNames, sentences: readonly ClassifiedSentence[]) {
  const find = nameFinder(detected);
  const tasks = new Set(sentences.filter(({ cls }) => cls === 'T').map(({ text }) => text));
  return ({ people, orgs, projects, ancestorTexts, heading }: ClassifiedSentence): FoundNames => {
    const above = ancestorTexts
      .filter((text) => text === heading || !tasks.has(text))
      .flatMap((text) => find(text));
    const all = (own: readonly string[], kind: keyof FoundNames) => [
      ...new Set([...own, ...above.filter((name) => name.kind === kind).map(({ name }) => name)]),
    ];
    return {
      people: all(people, 'people'),
      orgs: all(orgs, 'orgs'),
      projects: all(projects, 'projects'),
    };
  };
}

const itemOf = (
  { text, dates }: ClassifiedSentence,
  { people, orgs, projects }: FoundNames,
): IntelligenceItem => ({
  text,
  relatedPersons: people,
  ...(projects.length > 0 && { relatedProjects: projects }),
  ...(orgs.length > 0 && { relatedOrganizations: orgs }),
  dates,
});

const taskOf = (sentence: ClassifiedSentence, names: FoundNames): IntelligenceItem => ({
  ...itemOf(sentence, names),
  acc: sentence.acc,
  urgent: sentence.urg,
  ...(sentence.hecha && { done: true }),
  // What was sent yesterday isn't due yesterday.
  extractedDate:
    sentence.dates.find(({ temporality }) => temporality !== 'pasado')?.normalized ?? null,
});
