// `node --import tsx scripts/fakeModel.ts [port]`: a language model and a transcriber, to see the application work
// with AI_URL and SPEECH_URL where no real one can be had. The model says the same thing to everybody, and the
// transcriber hears a meeting go by. With SPEECH_URL alone, recaps are written by the server's own rules.
import { startFakeModel } from '../server/testing/fakeModel';

const MEETING = [
  'Buen día a todos, arrancamos con la propuesta para el cliente nuevo.',
  'Ana tiene que mandar la propuesta corregida el viernes a primera hora.',
  'Decidimos que el presupuesto queda como está hasta fin de mes.',
  'Hay que revisar el contrato con Beto antes de la próxima reunión.',
  'El diseño ya está aprobado y lo publicamos ayer a la tarde.',
  'Yo preparo la presentación para el lunes y se las paso.',
];

const model = await startFakeModel({ port: Number(process.argv[2] ?? 5299), pause: 60 });
let heard = 0;
model.says(({ path }) =>
  path.includes('/audio/')
    ? (MEETING[heard++ % MEETING.length] ?? '')
    : 'Quedamos en mandar la propuesta el viernes.',
);
console.log(`AI_URL=${model.url} SPEECH_URL=${model.url}`);
