import { nameFinder } from '../../src/records/lines/names';
import { textoPlano } from '../../src/records/lines/noteText';
import { splitNoteLines } from '../../src/records/lines/outline';

export interface NamedProject {
  id: number;
  nombre: string;
  aliases: readonly string[];
}

/** Lines of a day that are for the same projects. */
export interface LineEffort {
  date: string;
  projects: number[];
  lines: number;
}

/** Each line of a daily note is for the projects that it or a line above it names. */
export function effortsIn({
  notes,
  projects,
  others,
}: {
  notes: readonly { date: string; content: string }[];
  projects: readonly NamedProject[];
  others: readonly string[];
}): LineEffort[] {
  const named = projectsIn(projects, others);
  return notes.flatMap(({ date, content }) => {
    const lines = splitNoteLines(textoPlano(content));
    const found = new Map(lines.map(({ text }) => [text, named(text)]));
    const efforts = new Map<string, LineEffort>();
    for (const { text, ancestorTexts } of lines) {
      const naming = [text, ...ancestorTexts].find((each) => found.get(each)?.length);
      const about = found.get(naming ?? '') ?? [];
      const effort = efforts.get(about.join()) ?? { date, projects: about, lines: 0 };
      efforts.set(about.join(), { ...effort, lines: effort.lines + 1 });
    }
    return [...efforts.values()];
  });
}

/** `others` are the names of whatever else there is: where a longer one stands, it is that one. */
export function projectsIn(
  projects: readonly NamedProject[],
  others: readonly string[],
): (text: string) => number[] {
  const ids = new Map(
    projects.flatMap(({ id, nombre, aliases }) => [nombre, ...aliases].map((name) => [name, id])),
  );
  const find = nameFinder({ labels: [...others], people: [], orgs: [], projects: [...ids.keys()] });
  return (text) => [...new Set(find(text).flatMap(({ name }) => ids.get(name) ?? []))];
}
