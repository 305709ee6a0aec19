import { expect, test } from 'vitest';
import { processorMs } from '../testing/processorMs';
import { classifyNote, classOf } from './classify';

const date = '2026-03-11';

test.each([
  // Things to do
  ['Llamar a Ana', 'T'],
  ['Mandarle la propuesta a Acme', 'T'],
  ['Ir al banco', 'T'],
  ['Llamá al contador', 'T'],
  ['Prepará la presentación', 'T'],
  ['Avisale a Bruno', 'T'],
  ['Hay que renovar el dominio', 'T'],
  ['Mañana tengo que pagar el alquiler', 'T'],
  ['El viernes: entregar el informe', 'T'],
  ['Ana: revisar el contrato', 'T'],
  ['Bruno va a mandar los números', 'T'],
  ['Quedamos en mandar la propuesta el viernes', 'T'],
  ['Falta firmar el acuerdo', 'T'],
  ['No olvidar la contraseña', 'T'],
  ['Pendiente: factura de marzo', 'T'],
  ['Bueno, deberíamos medirlo', 'T'],
  ['Comprar: pan y leche', 'T'],
  ['Me pidió Julia que revise la propuesta', 'T'],
  ['Send the invoice', 'T'],
  ['Call Ana', 'T'],
  ['We need to talk to legal', 'T'],
  ["I'll send it tomorrow", 'T'],
  ["I'll begin the migration on Monday", 'T'],
  ['Remember to book the room', 'T'],
  ['Turno con el dentista, pedirlo para marzo', 'T'],
  ['Le mandaré el contrato', 'T'],
  ['Tendré que llamar al banco', 'T'],
  ['Book a room for the demo on Monday', 'T'],
  ['Plan de la semana', 'N'],
  ['Plan A was turned down', 'N'],
  // Decisions
  ['Decidimos usar Postgres', 'D'],
  ['Se decidió postergar el lanzamiento', 'D'],
  ['Quedamos en que Ana lidera', 'D'],
  ['Decisión: no hay reunión los lunes', 'D'],
  ['Definido: vamos con el azul', 'D'],
  ['A partir de ahora las dailies son a las 10', 'D'],
  ['We agreed on a lower price', 'D'],
  ['We decided to wait', 'D'],
  ['Decided against the cheaper fabric', 'D'],
  ['Vamos en auto, está decidido', 'D'],
  // Already done
  ['Mandé la factura', 'M'],
  ['Ya mandé la factura', 'M'],
  ['Hablé con Ana', 'M'],
  ['Cerramos el contrato con Acme', 'M'],
  ['Quedó publicado el sitio', 'M'],
  ['Ana mandó los números', 'M'],
  ['Se envió la factura', 'M'],
  ['Pedí tres presupuestos', 'M'],
  ['Preparé el informe', 'M'],
  ['Ya le pasé las métricas', 'M'],
  ['Deploy a producción listo', 'M'],
  ['Finished the report', 'M'],
  ['Got the samples from the factory', 'M'],
  ["We've signed the lease", 'M'],
  // Questions
  ['¿Quién lleva la cuenta de Acme?', 'Q'],
  ['Can we move it to June?', 'Q'],
  // Just said
  ['Reunión con Acme', 'N'],
  ['Call with Ana', 'N'],
  ['Lugar para el offsite', 'N'],
  ['Newsletter de marzo', 'N'],
  ['El cliente está contento', 'N'],
  ['Llamará Ana', 'N'],
  ['Estaré de viaje', 'N'],
  ['No hay que apurarse', 'N'],
  ['He will not extend it', 'N'],
  ['Seba se va a Bariloche el 20', 'N'],
  ['Tenía que venir Bruno', 'N'],
  ['Café con leche', 'N'],
  ['Idea: hacer un webinar', 'N'],
  ['El contrato no está listo', 'N'],
  ['Ana todavía no mandó los números', 'N'],
  ['No decidimos nada', 'N'],
  ['Order of the day', 'N'],
])('«%s» is %s', (text, cls) => expect(classOf(text, date)).toBe(cls));

test.each([
  // On a Monday. "Mandamos" is "we send" as well as "we sent".
  ['Presentamos el presupuesto a Acme el martes', '2026-03-09', 'T'],
  ['Mañana les mandamos el contrato', '2026-03-09', 'T'],
  ['Terminamos el informe para el viernes', '2026-03-09', 'T'],
  ['Compramos los pasajes para el viernes', '2026-03-09', 'M'],
  ['Mandamos la invitación a la reunión del viernes', '2026-03-09', 'M'],
  ['Ya mandamos el contrato, mañana lo firman', '2026-03-09', 'M'],
  ['Mandé el contrato el lunes', '2026-03-09', 'M'],
  ['We met Acme on Monday', '2026-03-09', 'M'],
  ['Hablamos mañana', '2026-03-09', 'N'],
  // On a Wednesday
  ['Hablamos con Acme el lunes', '2026-03-11', 'M'],
  ['Hablamos con Acme el lunes que viene', '2026-03-11', 'T'],
  ['Hablamos con Acme el viernes', '2026-03-11', 'T'],
])('«%s», written on %s, is %s', (text, written, cls) => expect(classOf(text, written)).toBe(cls));

const known = {
  people: ['Tomás Quiroga', 'Ana'],
  orgs: ['Acme S.A.'],
  projects: ['Portal Nuevo'],
};

test('a note becomes sentences with their names, days and place in the outline', () => {
  const text = [
    'Reunión con acme s.a.',
    '- Portal nuevo',
    '  - Mandarle el plan a Tomás el viernes. Ana ya lo vio.',
    '- ✅ eso de Ana',
    '- 📌 Se sigue con Figma',
    '⏰ 09:30 — Llamar',
  ].join('\n');
  const { sentences, entities } = classifyNote({ text, date, known });
  expect(sentences.map(({ text, cls, acc }) => [text, cls, acc])).toEqual([
    ['Reunión con acme s.a.', 'N', null],
    ['Portal nuevo', 'N', null],
    ['Mandarle el plan a Tomás el viernes.', 'T', 2],
    ['Ana ya lo vio.', 'N', null],
    ['eso de Ana', 'T', 1],
    ['Se sigue con Figma', 'D', null],
    ['Llamar', 'N', null],
  ]);
  const [, , task] = sentences;
  expect(task).toMatchObject({
    people: ['Tomás'],
    dates: [{ normalized: '13/03/2026' }],
    parentText: 'Portal nuevo',
    ancestorTexts: ['Portal nuevo', 'Reunión con acme s.a.'],
  });
  expect(text.slice(task?.startIdx)).toMatch(/^Mandarle/);
  expect(entities).toEqual({
    people: ['Tomás', 'Ana'],
    orgs: ['Acme S.A.'],
    projects: ['Portal Nuevo'],
  });
});

test('a task that others hang from is their heading, unless somebody declared it', () => {
  const classes = (text: string) => classifyNote({ text, date }).sentences.map(({ cls }) => cls);
  expect(classes('Preparar el lanzamiento:\n- Llamar a prensa\n- Lista de invitados')).toEqual([
    'N',
    'T',
    'N',
  ]);
  expect(classes('- Preparar el lanzamiento\n  - Llamar a prensa')).toEqual(['N', 'T']);
  expect(classes('✅ Preparar el lanzamiento:\n- Llamar a prensa')).toEqual(['T', 'T']);
  expect(classes('Pendientes de la semana\n- Llamar a prensa\n- Fotos')).toEqual(['N', 'T', 'T']);
  expect(classes('Recordar\n- Llamar a prensa')).toEqual(['N', 'T']);
  // A list below it may be about something else.
  expect(classes('Pagar el alquiler\n- Llamar a prensa')).toEqual(['T', 'T']);
});

test('what stands under "next steps" is to do, and under "decisions" was decided', () => {
  const text =
    'Próximos pasos:\n- Nadia arma el cronograma\n- Mandé el plan\nDecisiones\n- Usar Figma';
  const classes = classifyNote({ text, date }).sentences.map(({ cls }) => cls);
  expect(classes).toEqual(['N', 'T', 'M', 'N', 'D']);
});

test.each([
  ['Hablé con Julia Paz y Marcos sobre el proyecto Delta', ['Julia Paz', 'Marcos'], [], ['Delta']],
  ['Llamar a la empresa Norte Sur S.R.L.', [], ['Norte Sur S.R.L.'], []],
  ['Revisar el plan con Julia Paz', ['Julia Paz'], [], []],
  ['Julia dijo que no', ['Julia'], [], []],
  ['Nos vemos con el Lunes de por medio', [], [], []],
  ['Viajamos a Córdoba en Mayo', [], [], []],
])('«%s» names somebody new', (text, people, orgs, projects) =>
  expect(classifyNote({ text, date }).entities).toEqual({ people, orgs, projects }),
);

test('somebody is known by the first of their names, two of them also in small letters', () => {
  const people = ['Juan Pablo Ríos', 'Mar Solís', 'Sol de la Vega'];
  const named = (text: string) =>
    classifyNote({ text, date, known: { ...known, people } }).entities.people;
  expect(named('llamar a juan pablo')).toEqual(['Juan Pablo']);
  expect(named('Avisar a Mar')).toEqual(['Mar']);
  expect(named('ir al mar a tomar sol de noche')).toEqual([]);
  expect(named('@sol comprar pan, info@mar.example')).toEqual(['Sol']);
});

test.each(['.', '?', 'D. ', 'Aa-', 'Ana ', 'el ', 'mañana '])(
  'a long text of "%s" alone is read at once',
  (piece) => {
    const known = { people: ['Ana', 'Ana '.repeat(100)], orgs: [], projects: [] };
    const read = () => classifyNote({ text: piece.repeat(60_000), date, known });
    expect(processorMs(read)).toBeLessThan(6000);
  },
);
