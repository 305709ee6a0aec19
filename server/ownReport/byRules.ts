import type { MailLanguage } from '../mail/letters';
import type { Figures } from './figures';

/** Fewer meetings say nothing about anybody. */
export const FEWEST_MEETINGS = 2;

/** What the figures of some days tell about a person, beside those of as many days before. */
export function ownReportByRules(now: Figures, before: Figures, language: MailLanguage): string {
  const texts = TEXTS[language];
  const section = (title: string, lines: readonly (string | false)[], otherwise: string) => {
    const said = lines.filter((line) => line !== false);
    return [
      '',
      `## ${title}`,
      ...(said.length > 0 ? said.map((line) => `- ${line}`) : [otherwise]),
    ];
  };
  const { share, questions, atPeak, meetings, tasks } = now;
  const done = tasks.filter(({ is_done }) => is_done).length;
  const late = tasks.filter(({ is_late }) => is_late);
  const isComparable = before.meetings >= FEWEST_MEETINGS;
  const doneBefore = doneShare(before);
  return [
    `# ${texts.title}`,
    '',
    texts.begin(meetings),
    ...section(
      texts.how,
      [
        texts.share(share),
        texts.questions(questions),
        tasks.length > 0 && texts.tasks(tasks.length, done),
        atPeak !== null && atPeak > 0 && texts.atPeak(atPeak, meetings),
      ],
      '',
    ),
    ...section(
      texts.better,
      isComparable
        ? [
            questions > before.questions && texts.asksMore(before.questions, questions),
            before.share > TOO_MUCH && share < before.share && texts.listens(before.share, share),
            before.share < TOO_LITTLE && share > before.share && texts.speaks(before.share, share),
            before.tasks.length > 0 &&
              doneShare(now) > doneBefore &&
              texts.finishes(doneBefore, doneShare(now)),
          ]
        : [],
      isComparable ? texts.same : texts.first,
    ),
    ...section(
      texts.next,
      [
        share > TOO_MUCH && texts.leaveRoom,
        share < TOO_LITTLE && texts.speakUp,
        questions === 0 && texts.ask,
        late.length > 0 && texts.late(late.slice(0, 3).map(({ title }) => title)),
        atPeak !== null && atPeak * 2 > meetings && texts.guardPeak,
      ],
      texts.nothing,
    ),
  ].join('\n');
}

/** Of all that was said, in percent. */
const TOO_MUCH = 60;
const TOO_LITTLE = 15;

const doneShare = ({ tasks }: Figures): number =>
  tasks.length > 0
    ? Math.round((100 * tasks.filter(({ is_done }) => is_done).length) / tasks.length)
    : 0;

const TEXTS = {
  es: {
    title: 'Tu informe «Vos»',
    begin: (count: number) => `Sale de ${count} reuniones en las que hablaste.`,
    how: 'Cómo sos',
    share: (share: number) => `De lo que se dijo, el ${share} % lo dijiste vos.`,
    questions: (count: number) =>
      count === 0
        ? 'Casi no hacés preguntas.'
        : `Hacés ${count === 1 ? 'una pregunta' : `${count} preguntas`} por reunión.`,
    tasks: (all: number, done: number) =>
      `Te llevaste ${all === 1 ? 'una tarea' : `${all} tareas`}; ${done === 1 ? 'una ya está hecha' : `${done} ya están hechas`}.`,
    atPeak: (count: number, all: number) =>
      `${count} de ${all} reuniones cayeron en las horas en que mejor rendís.`,
    better: 'Qué mejoraste',
    asksMore: (from: number, to: number) => `Preguntás más: de ${from} a ${to} por reunión.`,
    listens: (from: number, to: number) =>
      `Dejás más lugar: hablabas el ${from} %, ahora el ${to} %.`,
    speaks: (from: number, to: number) =>
      `Participás más: hablabas el ${from} %, ahora el ${to} %.`,
    finishes: (from: number, to: number) =>
      `Cerrás más de lo que te llevás: antes el ${from} %, ahora el ${to} %.`,
    same: 'Nada cambió a la vista frente al período anterior.',
    first: 'Todavía no hay con qué comparar. El próximo informe lo cuenta.',
    next: 'En qué trabajar',
    leaveRoom: 'Hablaste más que todos los demás juntos: probá preguntar antes de proponer.',
    speakUp: 'Hablaste poco: llevá una idea preparada y decila al principio.',
    ask: 'Hacé al menos una pregunta en cada reunión.',
    late: (titles: string[]) => `Quedó vencido lo que te llevaste: ${titles.join(', ')}.`,
    guardPeak: 'Corré reuniones fuera de tus mejores horas y guardalas para lo difícil.',
    nothing: 'Nada salta a la vista. Seguí así.',
  },
  en: {
    title: 'Your “You” report',
    begin: (count: number) => `Taken from ${count} meetings in which you spoke.`,
    how: 'How you are',
    share: (share: number) => `Of all that was said, ${share}% came from you.`,
    questions: (count: number) =>
      count === 0
        ? 'You hardly ask questions.'
        : `You ask ${count === 1 ? 'one question' : `${count} questions`} a meeting.`,
    tasks: (all: number, done: number) =>
      `You took on ${all === 1 ? 'one task' : `${all} tasks`}; ${done === 1 ? 'one is' : `${done} are`} done.`,
    atPeak: (count: number, all: number) =>
      `${count} of ${all} meetings fell into the hours when you work best.`,
    better: 'What got better',
    asksMore: (from: number, to: number) =>
      `You ask more: ${to} questions a meeting, up from ${from}.`,
    listens: (from: number, to: number) =>
      `You leave more room: you spoke ${to}%, down from ${from}%.`,
    speaks: (from: number, to: number) => `You take more part: you spoke ${to}%, up from ${from}%.`,
    finishes: (from: number, to: number) =>
      `You finish more of what you take on: ${to}%, up from ${from}%.`,
    same: 'Nothing changed that shows, against the days before.',
    first: 'There is nothing to compare with yet. The next report will tell.',
    next: 'What to work on',
    leaveRoom: 'You spoke more than all the others together: try asking before you propose.',
    speakUp: 'You spoke little: bring one idea and say it early.',
    ask: 'Ask at least one question in each meeting.',
    late: (titles: string[]) => `What you took on is overdue: ${titles.join(', ')}.`,
    guardPeak: 'Move meetings out of your best hours and keep those for what is hard.',
    nothing: 'Nothing stands out. Keep going.',
  },
};
