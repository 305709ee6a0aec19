import type { DetectedEntities } from '../dailyNote';
import { classifyNote, type NoteToRead } from './classify';
import { doersOfLine } from './doers';
import { type NamedInText, nameFinder, withNamesAbove } from './names';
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
  const entidadesDelRenglon = lineNames(entities);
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

/** Whom and what a line is about: those whom it names, and those of its headings. */
function lineNames(detected: FoundNames) {
  const find = nameFinder(detected);
  const found = new Map<string, NamedInText[]>();
  const namesIn = (heading: string) => {
    const names = found.get(heading) ?? find(heading);
    found.set(heading, names);
    return names;
  };
  return ({ people, orgs, projects, headings }: ClassifiedSentence): FoundNames => {
    const own = Object.entries({ people, orgs, projects }).flatMap(([kind, names]) =>
      names.map((name) => ({ kind, name })),
    );
    const all = withNamesAbove(own, headings.map(namesIn));
    const of = (wanted: keyof FoundNames) => [
      ...new Set(all.filter(({ kind }) => kind === wanted).map(({ name }) => name)),
    ];
    return { people: of('people'), orgs: of('orgs'), projects: of('projects') };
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
  doers: doersOfLine(sentence.text, sentence.people),
  acc: sentence.acc,
  urgent: sentence.urg,
  ...(sentence.hecha && { done: true }),
  // What was sent yesterday isn't due yesterday.
  extractedDate:
    sentence.dates.find(({ temporality }) => temporality !== 'pasado')?.normalized ?? null,
});
