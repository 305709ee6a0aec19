import { diaEscrito } from '../../src/records/days';
import { diaDeDMA } from '../../src/records/lines/dates';
import { partsOfLine } from '../../src/records/lines/doers';
import { asNoted } from '../../src/records/lines/fillers';
import { isUrgent } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import type { SummaryLength } from '../../src/records/summaryLength';
import type { KnownAtlas, KnownEntity } from '../atlas/known';
import { resembling } from '../tasks/sameThing';
import { type HeardSentence, peopleIn } from './gather';
import { subjectsOf, tellingOf } from './telling';

export interface RuledSummary {
  sentences: readonly HeardSentence[];
  atlas: KnownAtlas;
  language: 'es' | 'en';
  length: SummaryLength;
  /** A style or instructions were chosen, which only a model can follow. */
  hasWishes: boolean;
}

/** How much there is to read besides what the meeting decided and left to do: that always stands there, whole. */
const SIZES: Record<SummaryLength, { sentences: number; entities: number; steps: number }> = {
  concise: { sentences: 5, entities: 3, steps: 0 },
  balanced: { sentences: 10, entities: 6, steps: 8 },
  full: { sentences: 30, entities: 12, steps: 20 },
};

const TEXTS = {
  es: {
    made: 'Armado sin modelo de lenguaje: son frases de la reunión, tal como se dijeron, agrupadas por reglas.',
    wishes: 'Para el estilo y las instrucciones elegidas hace falta uno (AI_URL).',
    title: 'Reunión',
    and: ' y ',
    decisions: 'Decisiones',
    tasks: 'Para hacer',
    questions: 'Preguntas',
    notes: 'Lo que se anotó',
    about: 'Sobre',
    course: 'Por dónde pasó la charla',
    people: 'Personas nombradas',
  },
  en: {
    made: "Made without a language model: these are the meeting's own sentences, as they were said, grouped by rules.",
    wishes: 'The chosen style and instructions need one (AI_URL).',
    title: 'Meeting',
    and: ' and ',
    decisions: 'Decisions',
    tasks: 'To do',
    questions: 'Questions',
    notes: 'What was noted down',
    about: 'About',
    course: 'Where the conversation went',
    people: 'People named',
  },
};

const SMALL_TALK =
  /(?:estamos todos|grabando|algo mas|algo(?:\?| mas)|por donde van|(?:arrancamos|empezamos)|anybody else|anything else|como (?:estan|estas|andan|va)|(?:me|nos) (?:escuch|ve)\w*|se (?:ve|escucha)|can you (?:hear|see)|how are you|how.s it going)/u;

/** A recap in the meeting's own words. */
export function ruleSummary({
  sentences,
  atlas,
  language,
  length,
  hasWishes,
}: RuledSummary): string {
  const texts = TEXTS[language];
  const sizes = SIZES[length];
  const telling = tellingOf(sentences.map(({ text }) => text));
  const told = new Set<HeardSentence>();
  const pick = (list: readonly HeardSentence[], most: number) => {
    const best = [...list].sort((a, b) => telling(b.text) - telling(a.text)).slice(0, most);
    for (const sentence of best) told.add(sentence);
    return list.filter((sentence) => best.includes(sentence));
  };
  const all = (list: readonly HeardSentence[]) => pick(list, list.length);
  const group = (title: string, lines: readonly string[]) =>
    lines.length > 0 ? [`## ${title}`, ...lines, ''] : [];
  // What was said again word for word is told once.
  const heard = new Set<string>();
  const once = sentences.filter(
    ({ text, doer }) => heard.size < heard.add(plegar(`${doer}: ${text}`)).size,
  );
  const of = (cls: HeardSentence['cls']) =>
    once.filter((sentence) => sentence.cls === cls && sentence.clarity > 0);

  const questions = of('Q').filter(({ text }) => !SMALL_TALK.test(plegar(text)));
  const groups = [
    ...group(texts.decisions, all(of('D')).map(quoted)),
    ...group(
      texts.tasks,
      byPerson(all(withoutRepeated(of('T')))).map((task) => taskLine(task, language)),
    ),
    ...group(texts.questions, pick(questions, sizes.sentences).map(quoted)),
    ...group(texts.notes, all(once.filter((each) => each.isNoted && !told.has(each))).map(quoted)),
    ...mostNamed(sentences, sizes.entities).flatMap((entity) => {
      const about = once.filter((each) => !told.has(each) && names(each, entity));
      return group(
        `${texts.about} ${entity.canonical_name}`,
        pick(about, Math.ceil(sizes.sentences / 2)).map(quoted),
      );
    }),
    ...group(texts.course, course(once, told, sizes.steps, telling).map(quoted)),
    ...group(
      texts.people,
      peopleIn(sentences, atlas).map((name) => `- ${name}`),
    ),
  ];
  const made = hasWishes ? `${texts.made} ${texts.wishes}` : texts.made;
  return [made, '', `# ${titleOf(sentences, language)}`, '', ...groups].join('\n').trim();
}

/** So many things of a person are looked through: nobody comes back to what lies further behind. */
const LOOKED_THROUGH = 100;

/** What somebody said again in other words is there once. */
function withoutRepeated(tasks: readonly HeardSentence[]): HeardSentence[] {
  const kept: HeardSentence[] = [];
  const byDoer = new Map<string | null, HeardSentence[]>();
  for (const task of tasks) {
    const own = byDoer.get(task.doer) ?? [];
    byDoer.set(task.doer, own);
    const before = resembling(own, task.text, { textOf: ({ text }) => text, least: ALIKE });
    if (before.some(({ telling }) => telling === 'same')) continue;
    kept.push(task);
    own.push(task);
    if (own.length > LOOKED_THROUGH) own.shift();
  }
  return kept;
}
const ALIKE = 0.75;

/** Each person's things together, the most urgent first; whoever has the most urgent one comes first, too. */
function byPerson(tasks: readonly HeardSentence[]): HeardSentence[] {
  const people = new Map<string | null, HeardSentence[]>();
  for (const task of tasks) {
    const own = people.get(task.doer);
    if (own) own.push(task);
    else people.set(task.doer, [task]);
  }
  const byDay = (a: HeardSentence, b: HeardSentence) => dayOf(a).localeCompare(dayOf(b));
  return [...people.values()]
    .map((own) => own.toSorted(byDay))
    .sort(([a], [b]) => (a && b ? byDay(a, b) : 0))
    .flat();
}

const NO_DAY = '9999';
function dayOf({ text, dates }: HeardSentence): string {
  if (isUrgent(plegar(text))) return '';
  const due = dates.find(({ temporality }) => temporality !== 'pasado');
  return diaDeDMA(due?.normalized) ?? NO_DAY;
}

/** Entities and subjects; none is better than words that tell nothing. */
function titleOf(sentences: readonly HeardSentence[], language: RuledSummary['language']) {
  const { title, and } = TEXTS[language];
  const named = mostNamed(sentences, 2)
    .filter(({ type }) => type !== 'person')
    .map(({ canonical_name }) => canonical_name);
  // What it left to do and settled tells more of a meeting than what else was said.
  const texts = sentences.flatMap(({ text, cls }) => (/[TD]/.test(cls) ? [text, text] : text));
  const taken = new Set(named.flatMap((name) => plegar(name).split(' ')));
  const words = subjectsOf(texts, language, 4).filter((word) => !taken.has(plegar(word)));
  const parts = [...named, ...words].slice(0, 3);
  if (parts.length === 0) return title;
  const listed = [parts.slice(0, -1).join(', '), parts.at(-1)].filter(Boolean).join(and);
  return listed.charAt(0).toUpperCase() + listed.slice(1);
}

const names = (sentence: HeardSentence, { id }: KnownEntity) =>
  spokenOfIn(sentence).some((entity) => entity.id === id);

/** "Gracias, Irene" and "Silvia, ¿me escuchás?" speak to somebody, and of nobody. */
const CALLED = /(?:^|, |[¿¡])\p{Lu}\p{Ll}+(?=[,.?!]|$)/gu;
function spokenOfIn(sentence: HeardSentence): KnownEntity[] {
  if (!sentence.entities.some(({ type }) => type === 'person')) return sentence.entities;
  const rest = new Set(plegar(asNoted(sentence).replace(CALLED, '')).match(/[\p{L}\p{N}]+/gu));
  const isIn = (name: string) => rest.has(plegar(name).split(' ')[0] ?? '');
  return sentence.entities.filter(
    ({ type, canonical_name, aliases }) =>
      type !== 'person' || [canonical_name, ...aliases].some(isIn),
  );
}

/** Named more than once: a single mention is no subject. */
function mostNamed(sentences: readonly HeardSentence[], most: number): KnownEntity[] {
  const counts = new Map<number, { entity: KnownEntity; times: number }>();
  for (const entity of sentences.flatMap(spokenOfIn)) {
    const counted = counts.get(entity.id) ?? { entity, times: 0 };
    counts.set(entity.id, { entity, times: counted.times + 1 });
  }
  return [...counts.values()]
    .filter(({ times }) => times > 1)
    .sort((a, b) => b.times - a.times)
    .slice(0, most)
    .map(({ entity }) => entity);
}

/** "Gracias, nos vemos", "thanks everybody". */
const PARTING =
  /^(?:\p{L}+, )?(?:muchas )?(?:gracias|thanks|thank you)(?:[,.!]|$| (?:a todos|all|everybody|everyone))|nos vemos|see you/u;

/** One sentence out of each stretch of the meeting, the one that tells most. */
function course(
  sentences: readonly HeardSentence[],
  told: ReadonlySet<HeardSentence>,
  steps: number,
  telling: (text: string) => number,
): HeardSentence[] {
  const size = Math.max(8, Math.ceil(sentences.length / Math.max(1, steps)));
  const stretches = steps > 0 ? Math.ceil(sentences.length / size) : 0;
  return Array.from({ length: stretches }, (_, index) =>
    sentences
      .slice(index * size, (index + 1) * size)
      .filter(
        (sentence) =>
          !told.has(sentence) && sentence.clarity === 2 && !PARTING.test(plegar(sentence.text)),
      )
      .sort((a, b) => telling(b.text) - telling(a.text))
      .slice(0, 1),
  ).flat();
}

const quoted = (sentence: HeardSentence) =>
  `- ${asNoted(sentence)}${noteOf([sentence.speaker, minuteOf(sentence)])}`;

/** Who, what and by when, as far as the sentence says. */
function taskLine(sentence: HeardSentence, language: RuledSummary['language']): string {
  const { doer: who } = sentence;
  const due = sentence.dates.find(({ temporality }) => temporality !== 'pasado');
  const dueDay = diaDeDMA(due?.normalized);
  const by = dueDay && `→ ${diaEscrito(dueDay, language)}`;
  const told = who ? withoutDoer(asNoted(sentence), who) : asNoted(sentence);
  const text = who && !told.startsWith(who) ? `**${who}:** ${told}` : told;
  return `- [ ] ${text}${noteOf([by, minuteOf(sentence)])}`;
}

/** "Ana, mandá el plan", "Ana: mandar el plan" and "Mandar el plan (Ana)" say themselves whose it is. */
function withoutDoer(text: string, who: string): string {
  const [, called = '', rest = ''] = /^@?(\p{L}+), (.*)$/su.exec(text) ?? [];
  const { told, doers } = partsOfLine(text, who.split(' '));
  const firstOf = (name: string | undefined) => plegar(name ?? '').split(' ')[0];
  const own = firstOf(called) === firstOf(who) ? rest : told;
  const isTheirs = own === rest || (doers.length === 1 && firstOf(doers[0]) === firstOf(who));
  return isTheirs ? own.charAt(0).toUpperCase() + own.slice(1) : text;
}

function minuteOf({ second, isAbout }: HeardSentence): string | null {
  return second === null ? null : `min ${isAbout ? '~' : ''}${Math.floor(second / 60)}`;
}

function noteOf(parts: readonly (string | null | undefined)[]): string {
  const given = parts.filter(Boolean);
  return given.length > 0 ? ` (${given.join(', ')})` : '';
}
