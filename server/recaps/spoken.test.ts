import { describe, expect, it, test } from 'vitest';
import { processorMs } from '../../src/records/testing/processorMs';
import { atlasOf } from '../atlas/known';
import { hear, readNotes } from './gather';
import { ruleSummary } from './ruleSummary';
import { spokenSentences } from './transcript';

/** A Friday. */
const DAY = '2027-01-01';
const atlas = atlasOf([]);
const listen = (transcription: string) =>
  hear(spokenSentences({ transcription, duration_minutes: 2 }), atlas, DAY);

/** What people said, sentence by sentence: a thing to do (T), a decision (D), or neither. */
const TALKS = {
  'a talk in Spanish': `
    - Buenas, ¿me escuchan bien?
    - Las ventas del mes subieron un doce por ciento, sobre todo por publicidad.
    T Habría que revisar las palabras clave antes del lunes.
    T Yo le escribo hoy a Carla.
    T Y si no contesta, le pregunto el lunes a su jefe.
    - El contrato está en legales hace dos semanas.
    D Quedamos en que si no firman el jueves, seguimos con el otro proveedor.
    T Los informes de marzo los mando el viernes.
    - Che, la página de precios se rompe en el celular.
    T ¿Podés arreglarlo mañana, Bruno?
    - Sí, tranquilo.
    T Emma, vos te encargás de las invitaciones.
    - Siempre le escribo a ella y nunca contesta.
    T Pidamos dos presupuestos más, por las dudas.
    D Lo del estacionamiento lo dejamos para más adelante.
    - Cuando lo hago a mano tarda una hora.
    - No sé si le pregunto o no.
    T Mañana hablo con el dueño y le pido una rebaja.
    - ¿Me contás cómo te fue?
    - Bueno, cualquier cosa hablamos.`,
  'a talk in English': `
    - Hey everyone, can you hear me?
    - The checkout page is still slow on phones.
    T I'll look into the checkout page tomorrow.
    T Can you send me the crash logs, Dan?
    - Sure, no problem.
    T What about the design review? I'll schedule it.
    T Emma, you'll take care of the slides.
    - I'll be honest, the old slides were fine.
    T I'm going to talk to legal about the new terms.
    D Let's keep the old logo for now.
    - You will love this one.
    - I was going to say the same.
    T We need to update the help page about invoices.
    D So we agreed on two hires, not three.
    - He said he would call me back.
    - All right, let's wrap up.
    - Thanks everybody, have a good one.`,
};
const said = (talk: string) =>
  talk
    .trim()
    .split('\n')
    .map((line) => ({ is: line.trim().charAt(0), text: line.trim().slice(2) }));
const isOne = (cls: string) => /[TD]/.test(cls);

describe.each(Object.entries(TALKS))('in %s', (_, talk) => {
  const sentences = said(talk);
  const transcription = sentences.map(({ text }) => text).join(' ');

  it('finds what was promised, asked for and decided, and nothing else', () => {
    const found = listen(transcription).map(({ cls, text }) => ({
      is: isOne(cls) ? cls : '-',
      text,
    }));
    expect(found).toEqual(sentences);
  });

  it('still finds most of it in pieces of five seconds that each end in a full stop', () => {
    const wanted = sentences.filter(({ is }) => isOne(is));
    const shares = Array.from({ length: WORDS }, (_, offset) => {
      const found = listen(inPieces(transcription, offset)).filter(({ cls }) => isOne(cls));
      const isFound = ({ is, text }: (typeof wanted)[number]) =>
        found.some((one) => one.cls === is && overlap(text, one.text) >= 0.6);
      return wanted.filter(isFound).length / wanted.length;
    });
    expect(shares.reduce((sum, share) => sum + share) / WORDS).toBeGreaterThan(0.8);
  });
});

/** As many as are said in five seconds. */
const WORDS = 13;

function inPieces(text: string, offset: number): string {
  const words = text.split(' ');
  const pieces: string[] = [];
  for (let at = offset - WORDS; at < words.length; at += WORDS) {
    const piece = words.slice(Math.max(0, at), at + WORDS).join(' ');
    if (piece)
      pieces.push(piece.charAt(0).toUpperCase() + piece.slice(1).replace(/[^.?!]$/, '$&.'));
  }
  return pieces.join(' ');
}

function overlap(text: string, other: string): number {
  const words = (given: string) => given.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? [];
  const known = new Set(words(other));
  return words(text).filter((word) => known.has(word)).length / words(text).length;
}

/** What is easily taken for something else, each sentence by itself. */
const ALONE = `
  - Les pido disculpas por la demora.
  - Te veo congelada.
  - Bueno, los dejo, tengo otra call.
  - Me van a matar, pero bueno.
  - Arranquemos, que a las doce me tengo que ir a lo de mi vieja.
  - I have to leave at 11:30, by the way.
  T Me tengo que ir a Rosario el lunes a firmar el contrato.
  - Contame cómo te fue.
  - Te noto un poco cansada.
  - A ver si entendí bien.
  - Julia te mandó los números ayer.
  - Ya cerré el ticket y preparé la presentación.
  - Esperemos que salga bien.
  T Prepararé el informe de ventas.
  T Comparemos los presupuestos.
  - I need to pick up my son.
  - Let me just find the right window.
  - I've really got to run now.
  - I'll keep it short today.
  - I'll be there.
  - He should have it by Friday.
  T Te corto las piezas mañana.
  T Te dejo las facturas en el escritorio.
  T Bueno, los dejo, a la tarde les mando el resumen.
  T Mañana llamo al banco a ver qué dicen.
  T Yo hablo con la escuela y te cuento qué dicen.
  T Mañana a la mañana paso por la imprenta.
  T Sí, hago la transferencia a la tarde.
  T Cambio la fecha en el grupo de padres.
  - Paso la noche en lo de mi hermana.
  T Os mando el acta mañana.
  T Enviadle el contrato a Marta.
  T Tenéis que firmar el anexo.
  T We need to wrap up the migration by Friday.
  T Let me check that with Legal.
  T I'll hand over the keys on Friday.
  T I'll have it ready by Friday.
  T I'll have a look this afternoon.
  T I'll go through the contract tonight.
  T I'll be sending the new prices next week.
  T I'll begin the migration on Monday.
  - Todavía no decidimos nada.
  - Todavía no hemos decidido nada.
  - No quedó definido el precio.
  - We never agreed to that.
  - We haven't decided on the colour yet.
  - I thought we'd agreed on seven and a half.
  D Ayer no llegamos y decidimos esperar.
  D We decided not to hire anybody.
  - Si sigue con fiebre lo pasamos a otro remedio.
  D Queda el lunes dieciocho.
  D Bueno, el sorteo lo pasamos al viernes cinco de marzo.
  D Cerramos los sábados en febrero.
  D So we launch on Monday the first.
  D So the newsletter goes out on January twenty-ninth.
  D Queda en seis mil entonces, y jubilados tres.
  D La dejamos en veinte personas.
  D Nos quedamos con un solo proveedor.
  D Pasamos la entrega al viernes.
  D We just moved the fair to May 3rd.
  D Then the 17th it is.
  D ¿Quedamos con el veintiséis de febrero? Sí, quedamos así.
  - Yo diría que la pasamos al lunes.
  - Queda en la esquina de casa.
  - Los dejamos en la puerta de la escuela.
  - We moved the couch to the basement.
  - So we meet this guy at the bar.
  - We're not getting any younger.`;

test.each(said(ALONE))('«$text» is $is', ({ text, is }) => {
  expect(listen(text).map(({ cls }) => (isOne(cls) ? cls : '-'))).toEqual([is]);
});

test('what is asked for is for whoever was asked, or said yes', () => {
  const talk = `Ana: ¿Podés mandar las actas hoy?\nBeto: Dale.\nAna: Emma, vos te encargás de las fotos.
    Ana: Yo le escribo a Carla.\nAna: ¿Me pasás el contrato, Beto?\nBeto: Sí, claro.
    Ana: Dejame revisar el stock y te aviso.\nAna: Dejame las facturas en el escritorio, Beto.
    Ana: Te hago una pregunta, ¿esto es de marzo?\nBeto: Sí.`;
  const tasks = listen(talk.replace(/\n\s+/g, '\n')).filter(({ cls }) => cls === 'T');
  expect(tasks.map(({ doer }) => doer)).toEqual(['Beto', 'Emma', 'Ana', 'Beto', 'Ana', 'Beto']);
});

test('what somebody takes on says what it is about', () => {
  const talk = `Ana: Hay que mandar la factura.\nBeto: La mando yo el lunes.
    Ana: ¿Y el logo nuevo?\nCarla: Yo no puedo.\nBeto: Lo hago yo.\nAna: Yo le escribo a Carla.
    Ana: La reunión con Acme es el jueves.\nBeto: Les escribo hoy.`;
  const tasks = listen(talk.replace(/\n\s+/g, '\n')).filter(({ cls }) => cls === 'T');
  expect(tasks.map(({ doer, text, dates }) => [doer, text, dates[0]?.text])).toEqual([
    ['Beto', 'Hay que mandar la factura. La mando yo el lunes.', 'el lunes'],
    ['Beto', '¿Y el logo nuevo? Lo hago yo.', undefined],
    ['Ana', 'Yo le escribo a Carla.', undefined],
    ['Beto', 'La reunión con Acme es el jueves. Les escribo hoy.', 'hoy'],
  ]);
});

test.each([
  ["The client called on Tuesday. I'll call him back.", undefined],
  ['El lunes hablé con la imprenta. Les escribo yo.', undefined],
  ["The park wants the date by Friday. I'll send it.", '08/01/2027'],
  ['La luz vence el viernes. La pago yo.', '08/01/2027'],
  ['La prueba es el viernes. La preparo yo.', '08/01/2027'],
  ['El viernes vienen del banco. Encargate vos, Omar.', '08/01/2027'],
])('by when «%s» is to be done', (text, day) => {
  const task = hear(spokenSentences({ transcription: text }), atlas, '2027-01-04').at(-1);
  expect([task?.cls, task?.dates[0]?.normalized]).toEqual(['T', day]);
});

test('what one person takes on stays theirs, unless somebody takes it over', () => {
  const talk = `Ana: I'll order the chairs.\nBeto: I'll send them the invite.\nAna: I still need to call the bank.
    Beto: Yo armo el afiche.\nAna: Lo imprimo mañana.\nBeto: Genial.\nAna: Then I don't have to send the flyers.
    Beto: Yo llamo al plomero.\nAna: Dejá, lo llamo yo.\nAna: El acta la tenemos que entregar el lunes.\nBeto: La escribo yo.`;
  const tasks = listen(talk.replace(/\n\s+/g, '\n')).filter(({ cls }) => cls === 'T');
  expect(tasks.map(({ doer, text }) => [doer, text])).toEqual([
    ['Ana', "I'll order the chairs."],
    ['Beto', "I'll send them the invite."],
    ['Ana', 'I still need to call the bank.'],
    ['Beto', 'Yo armo el afiche.'],
    ['Ana', 'Yo armo el afiche. Lo imprimo mañana.'],
    ['Ana', 'Yo llamo al plomero. Dejá, lo llamo yo.'],
    ['Beto', 'El acta la tenemos que entregar el lunes. La escribo yo.'],
  ]);
});

test('what is said again for hours is read at once', () => {
  const talk = 'Ana: Alguien tiene que llamar a la escuela.\nBeto: Yo llamo a la escuela mañana.\n';
  expect(processorMs(() => listen(talk.repeat(4000)))).toBeLessThan(6000);
});

test.each([
  [
    'es',
    'El presupuesto está listo. Mandamos el presupuesto. El presupuesto gusta.',
    'Presupuesto',
  ],
  ['es', 'El martes llega. El martes no. Toma el martes. Toma otro. Toma más.', 'Reunión'],
  ['en', 'It takes time. It takes Tuesday. Tuesday takes long. On Tuesday.', 'Meeting'],
] as const)('names a meeting in %s after its subject, or after none', (language, text, title) => {
  const sentences = listen(text);
  const summary = ruleSummary({
    sentences,
    language,
    length: 'balanced',
    hasWishes: false,
    atlas,
  });
  expect(/^# (.*)$/m.exec(summary)?.[1]).toBe(title);
});

test('whom a meeting only calls is no subject of it', () => {
  const known = atlasOf([{ id: 1, canonical_name: 'Irene', aliases: [], type: 'person' }]);
  const about = (transcription: string) => {
    const sentences = hear(spokenSentences({ transcription }), known, DAY);
    const wishes = { language: 'es', length: 'balanced', hasWishes: false } as const;
    return /^## Sobre Irene\n(.*)/m.exec(ruleSummary({ sentences, atlas: known, ...wishes }))?.[1];
  };
  expect(about('Gracias, Irene. Irene, se corta tu voz. Chau, Irene, saludos.')).toBe(undefined);
  expect(about('A Irene le duele todo. Irene está enferma.')).toBe('- A Irene le duele todo.');
});

test('what was noted with who does it and by when says so once', () => {
  const sentences = readNotes(
    '<p>✅ Pedir cascos (Omar)</p><p>✅ Ana: mandar el plan el lunes</p>',
    atlas,
    DAY,
  );
  const wishes = {
    length: 'concise',
    hasWishes: false,
    atlas,
  } as const;
  const lines = (language: 'es' | 'en') =>
    ruleSummary({ sentences, language, ...wishes }).match(/- \[ \] .*/g);
  expect(lines('es')).toEqual([
    '- [ ] **Ana:** Mandar el plan el lunes (→ 04/01)',
    '- [ ] **Omar:** Pedir cascos',
  ]);
  expect(lines('en')?.[0]).toContain('(→ Jan 4)');
});

test('all that is to be done stands in the shortest summary, by person, the most urgent first', () => {
  const days = ['el viernes', 'mañana', 'el jueves', 'el lunes', 'el martes', 'el miércoles'];
  const talk = days.flatMap((day, at) =>
    ['Ana', 'Beto', 'Carla'].map((name) => `${name}: Yo llamo ${day} al proveedor ${at + 1}.`),
  );
  const summary = ruleSummary({
    sentences: listen(talk.join('\n')),
    language: 'es',
    length: 'concise',
    hasWishes: false,
    atlas,
  });
  const lines = [...summary.matchAll(/- \[ \] \*\*(\w+):\*\*.*→ (\d+)/g)];
  const inOrder = ['02', '04', '05', '06', '07', '08'];
  expect(lines.map(([, name, day]) => `${name} ${day}`)).toEqual(
    ['Ana', 'Beto', 'Carla'].flatMap((name) => inOrder.map((day) => `${name} ${day}`)),
  );
});
