// `node --import tsx scripts/fakeModel.ts [port]`: a language model and a transcriber, to see the application work
// with AI_URL and SPEECH_URL where no real one can be had. The transcriber hears a meeting go by, and the model
// knows that meeting alone. With SPEECH_URL alone, recaps are written by the server's own rules.

import { startFakeModel } from '../server/testing/fakeModel';
import { addDays, isoDay } from '../src/records/days';

const MEETING = [
  'Buen día a todos, arrancamos con la propuesta para el cliente nuevo.',
  'Ana tiene que mandar la propuesta corregida el viernes a primera hora.',
  'Decidimos que el presupuesto queda como está hasta fin de mes.',
  'Hay que revisar el contrato con Beto antes de la próxima reunión.',
  'El diseño ya está aprobado y lo publicamos ayer a la tarde.',
  'Yo preparo la presentación para el lunes y se las paso.',
];

const RECAP = `# Propuesta para el cliente nuevo

## Decisiones
- El presupuesto queda como está hasta fin de mes.

## Avances
- El diseño está aprobado y publicado.

## Tareas
- [ ] Mandar la propuesta corregida el viernes (Ana)
- [ ] Revisar el contrato antes de la próxima reunión (Beto)
- [ ] Preparar la presentación para el lunes`;

/** The next day of the week with this number, Sunday being 0. */
function next(weekday: number): string {
  const today = isoDay();
  const ahead = (weekday - new Date(`${today}T12:00`).getDay() + 6) % 7;
  return addDays(today, ahead + 1);
}

const leftBehind = () => ({
  tasks: [
    { title: 'Mandar la propuesta corregida', who: ['Ana'], due: next(5), clear: true, main: true },
    { title: 'Revisar el contrato', who: ['Beto'], due: null, clear: true, main: false },
    { title: 'Preparar la presentación', who: [], due: next(1), clear: true, main: true },
  ],
  decisions: [{ title: 'El presupuesto queda como está hasta fin de mes', about: [] }],
  milestones: [{ title: 'El diseño está aprobado y publicado', about: [] }],
});

/** What others wrote, which the question holds between two marks. */
const materialOf = (question: string) =>
  /\n<(\w+)>\n([\s\S]*?)\n<\/\1>/.exec(question)?.[2]?.trim() ?? '';

const summaryOf = (question: string) =>
  `${materialOf(question).split(/\s+/).slice(0, 40).join(' ')}…`;

/** By words that only such a question has. */
const ANSWERS: readonly [RegExp, (question: string) => unknown][] = [
  [/"milestones":/, leftBehind],
  [/Find their names/, () => ({})],
  [/"mal":/, () => []],
  [/"preview":/, (question) => ({ preview: summaryOf(question), summary: summaryOf(question) })],
  [/"overview":/, (question) => ({ description: '', overview: summaryOf(question) })],
  [/"titulo":/, () => ({ titulo: 'Captura', texto: MEETING[0] })],
  [/Write the recap of a meeting/, () => RECAP],
  [/Write the report on what a team did/, () => RECAP],
  [/how they take part in meetings/, () => '# Vos\n\n## Cómo sos\n- Preguntás lo que falta saber.'],
  [
    /wiki article/,
    () => 'Se habla de esto en las reuniones.\n---\n## Estado\n- Sigue en marcha [1]',
  ],
  [/as HTML/, () => '<h2>Propuesta</h2><p>Ana la manda corregida el viernes.</p>'],
  [/Put the note of a day in order/, materialOf],
];

function answerTo(question: string): string {
  const answer = ANSWERS.find(([asked]) => asked.test(question))?.[1](question);
  if (answer === undefined) return 'Quedamos en mandar la propuesta el viernes.';
  return typeof answer === 'string' ? answer : JSON.stringify(answer);
}

const model = await startFakeModel({ port: Number(process.argv[2] ?? 5299), pause: 60 });
let heard = 0;
model.says(({ path, text }) =>
  path.includes('/audio/') ? (MEETING[heard++ % MEETING.length] ?? '') : answerTo(text),
);
console.log(`AI_URL=${model.url} SPEECH_URL=${model.url}`);
