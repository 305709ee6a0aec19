import { addDays, daysBetween, diaEscrito, weekdayOf } from '../../src/records/days';
import { textoDeDigest } from '../../src/records/digest';
import type { Fact, Facts, Range } from './facts';
import { type Line, linesIn } from './lines';
import { type Language, TEXTS } from './texts';

export interface Wanted {
  facts: Facts;
  range: Range;
  /** One of the structures that come with the application, or the skeleton of an own one. */
  structure: string;
  hasInstructions: boolean;
  language: Language;
}

/** A section holds so many lines, and says how many there are besides. */
const MOST = 12;

/** Facts with all that was done among them. */
type Told = Omit<Facts, 'done' | 'noted'> & { done: Fact[] };

const byDate = (a: Fact, b: Fact) => a.date.localeCompare(b.date);

/** A digest out of what the tables tell, in the structure that was chosen. */
export function digestByRules(wanted: Wanted): string {
  const { range, structure, hasInstructions, language } = wanted;
  const { done, noted } = wanted.facts;
  const facts = { ...wanted.facts, done: [...done, ...noted].sort(byDate) };
  const { title, instructions } = TEXTS[language];
  const write = writerOf(language);
  const isOwn = /^#{2,6}\s/m.test(structure);
  const body = isOwn
    ? write.ownStructure(facts, structure)
    : structure === 'executive'
      ? write.executive(facts)
      : structure === 'by_project'
        ? write.byProject(facts)
        : write.narrative(facts, range);
  const figures = write.figures(facts);
  const dayIn = (day: string) => diaEscrito(day, language, { conAnio: pieceOf(range) === MONTH });
  return [
    `# ${title(dayIn(range.from), dayIn(range.to))}`,
    // A structure may have a place of its own for them.
    ...(body.includes(figures) ? [] : ['', figures]),
    ...body,
    ...(hasInstructions ? ['', instructions] : []),
  ].join('\n');
}

function writerOf(language: Language) {
  const texts = TEXTS[language];
  const line = linesIn(language);

  const section = (title: string, lines: readonly string[]) =>
    lines.length > 0 ? ['', `## ${title}`, ...lines] : [];
  const few = (facts: readonly Fact[], write: Line) => [
    ...facts.slice(0, MOST).map((fact) => write(fact)),
    ...(facts.length > MOST ? [`- ${texts.more(facts.length - MOST)}`] : []),
  ];
  const open = ({ late, next }: Told) => [...few(late, line.late), ...few(next, line.next)];

  function figures({ totals }: Told): string {
    const { done, meetings, decisions, late, documents } = totals;
    const said = [done, meetings, decisions, late, documents].flatMap((count, index) => {
      const [one, many] = texts.figures[index] ?? [];
      return count > 0 ? [`${count} ${count === 1 ? one : many}`] : [];
    });
    return said.length > 0 ? `**${said.join(', ')}.**` : texts.nothing;
  }

  function firstOf(names: readonly string[]): string[] {
    const shown = names.slice(0, 6);
    return names.length > 6 ? [...shown, texts.more(names.length - 6)] : shown;
  }

  function listed(names: readonly string[]): string {
    const shown = firstOf(names);
    const last = shown.pop() ?? '';
    return shown.length > 0 ? shown.join(', ') + texts.and + last : last;
  }

  /** Whole sentences, as people write them. */
  const quoted = (sentences: readonly string[]) =>
    firstOf(sentences.map((sentence) => sentence.replace(/\.$/, ''))).join('; ');

  function tell(facts: Told, isOf: (fact: Fact) => boolean): string {
    const of = (rows: readonly Fact[]) => rows.filter(isOf);
    const [meetings, decisions, done] = [of(facts.meetings), of(facts.decisions), of(facts.done)];
    const recaps = meetings.map((fact) => line.named('recap', fact));
    const tasks = done.map((fact) => line.named('tarea', fact));
    return [
      meetings.length > 0 && texts.met(listed(recaps), meetings.length),
      decisions.length > 0 &&
        texts.decided(quoted(decisions.map(({ title }) => textoDeDigest(title)))),
      done.length > 0 && texts.finished(quoted(tasks)),
    ]
      .filter(Boolean)
      .join(' ');
  }

  /** What the headings of an own skeleton ask for. */
  const asked: [RegExp, (facts: Told) => string[]][] = [
    [/decisi/i, ({ decisions }) => few(decisions, line.decision)],
    [/trabad|bloque|riesg|fren|atras|vencid|blocked|risk/i, ({ late }) => few(late, line.late)],
    [/pr[oó]xim|sigue|viene|pendient|next|upcoming/i, ({ next }) => few(next, line.next)],
    [/reuni|meeting|recap/i, ({ meetings }) => few(meetings, line.meeting)],
    [/document|docs/i, ({ documents }) => few(documents, line.document)],
    [/avance|logr|hech|hito|progress|done|achiev/i, ({ done }) => few(done, line.done)],
    [/importa|resumen|titular|summary|highlight|matters/i, (facts) => [figures(facts)]],
  ];

  return {
    figures,

    /** Day after day, and in longer times week after week or month after month. */
    narrative(facts: Told, range: Range): string[] {
      const { beginning, title } = pieceOf(range);
      const happened = [...facts.meetings, ...facts.decisions, ...facts.done];
      const pieces = [...new Set(happened.map(({ date }) => beginning(date)))].sort();
      const told = pieces.flatMap((first) =>
        section(title(first, texts), [tell(facts, ({ date }) => beginning(date) === first)]),
      );
      return [...told, ...section(texts.next, open(facts))];
    },

    executive: (facts: Told): string[] => [
      ...section(texts.headlines, few([...facts.done].reverse(), line.done)),
      ...section(texts.decisions, few(facts.decisions, line.decision)),
      ...section(texts.risks, few(facts.late, line.late)),
      ...section(texts.next, few(facts.next, line.next)),
    ],

    /** What is about several projects stands under the first. */
    byProject(facts: Told): string[] {
      const groups = new Map<string, string[]>();
      const add = (rows: readonly Fact[], write: Line) => {
        const bySubject = new Map<string, Fact[]>();
        for (const row of rows) {
          const subject = row.about.find(({ type }) => type !== 'person')?.name ?? '';
          const own = bySubject.get(subject);
          if (own) own.push(row);
          else bySubject.set(subject, [row]);
        }
        for (const [subject, own] of bySubject) {
          const lines = few(own, (row) => write(row, subject));
          groups.set(subject, [...(groups.get(subject) ?? []), ...lines]);
        }
      };
      add(facts.done, line.done);
      add(facts.decisions, line.decision);
      add(facts.meetings, line.meeting);
      add(facts.documents, line.document);
      add(facts.late, line.late);
      add(facts.next, line.next);
      const rest = groups.get('') ?? [];
      groups.delete('');
      const ordered = [...groups].sort((a, b) => b[1].length - a[1].length);
      return [
        ...ordered.flatMap(([name, lines]) => section(textoDeDigest(name), lines)),
        ...section(ordered.length > 0 ? texts.noProject : texts.all, rest),
      ];
    },

    ownStructure(facts: Told, skeleton: string): string[] {
      const headings = [...skeleton.matchAll(/^#{2,6}\s+(.+)$/gm)].map(([, title = '']) => title);
      return headings.flatMap((title) => {
        const answer = asked.find(([asks]) => asks.test(title))?.[1](facts) ?? [];
        return section(title.trim(), answer);
      });
    },
  };
}

interface Piece {
  /** The first day of the piece that a day belongs to. */
  beginning: (day: string) => string;
  title: (first: string, texts: (typeof TEXTS)[Language]) => string;
}

const DAY: Piece = {
  beginning: (day) => day,
  /** "Lunes, 9 de marzo" */
  title: (day, { locale }) =>
    written(day, locale, { weekday: 'long', day: 'numeric', month: 'long' }),
};
const WEEK: Piece = {
  beginning: (day) => addDays(day, -weekdayOf(day)),
  title: (day, { locale, week }) => week(written(day, locale, { day: 'numeric', month: 'long' })),
};
const MONTH: Piece = {
  beginning: (day) => `${day.slice(0, 7)}-01`,
  title: (day, { locale }) => written(day, locale, { month: 'long', year: 'numeric' }),
};

function pieceOf({ from, to }: Range): Piece {
  const days = daysBetween(from, to) ?? 0;
  if (days < 16) return DAY;
  return days < 100 ? WEEK : MONTH;
}

function written(day: string, locale: string, form: Intl.DateTimeFormatOptions): string {
  const date = new Date(`${day}T00:00:00Z`);
  const text = new Intl.DateTimeFormat(locale, { ...form, timeZone: 'UTC' }).format(date);
  return text.charAt(0).toUpperCase() + text.slice(1);
}
