import { expect, test } from 'vitest';
import type { KnownAtlas } from '../atlas/known';
import { hear } from './gather';
import { spokenSentences } from './transcript';

/** Whole meetings as people talk, with what they leave to do, and to whom, and what they settled. */
const MEETINGS = {
  'on a building site': {
    talk: `
      Raúl: Buenas, ¿estamos todos? Ayer no pudimos hormigonar por la lluvia, así que venimos un día atrasados.
      Mabel: El cliente me llamó tres veces, está nervioso con la fecha.
      Raúl: Decile que entregamos el veinte igual.
      Mabel: Bueno, lo llamo esta tarde.
      Raúl: Las barandas las pone Tito mañana a primera hora.
      Tito: Sí, pero me faltan los tornillos de diez, alguien tiene que ir a la ferretería.
      Mabel: Voy yo, paso por ahí de camino. ¿Cuántos traigo?
      Tito: Doscientos.
      Raúl: El electricista dijo que termina el viernes.
      Mabel: Che, ¿y los papeles del seguro? Vencen el lunes.
      Raúl: Uf, cierto. Mabel, ocupate vos, que yo de eso no entiendo nada.
      Raúl: Hay que comprar cascos también, hay dos rotos. El revoque queda para la semana que viene.
      Tito: Bueno, listo, me voy a comer.`,
    left: [
      'Mabel: Decile que entregamos el veinte igual. Bueno, lo llamo esta tarde.',
      'Tito: Las barandas las pone Tito mañana a primera hora.',
      'Mabel: Sí, pero me faltan los tornillos de diez, alguien tiene que ir a la ferretería. Voy yo, paso por ahí de camino.',
      'Mabel: Che, ¿y los papeles del seguro? Vencen el lunes. Mabel, ocupate vos, que yo de eso no entiendo nada.',
      'nobody: Hay que comprar cascos también, hay dos rotos.',
      'decided: El revoque queda para la semana que viene.',
    ],
  },
  'in a practice': {
    talk: `
      Omar: The landlord called. The lease ends in June and he will not extend it.
      Grace: Okay, so we need a new place. Omar, can you call the agency this week?
      Omar: Yes, I'll do it tomorrow.
      Priya: I saw a nice one on Hill Street, but it's expensive.
      Grace: Send me the link, please.
      Priya: Sure.
      Omar: Somebody has to tell the receptionists.
      Priya: I'll tell them after this.
      Omar: I ordered fifty on Friday, they should arrive on Thursday.
      Grace: Priya is going to cover for me next Monday. Let's keep the old forms.
      Grace: Ok, I have to run, my patient is here.`,
    left: [
      'Omar: Omar, can you call the agency this week?',
      'Priya: Send me the link, please.',
      "Priya: Somebody has to tell the receptionists. I'll tell them after this.",
      'Priya: Priya is going to cover for me next Monday.',
      "decided: Let's keep the old forms.",
    ],
  },
  'without full stops': {
    talk: `
      bueno yo quería contarles que la feria salió muy bien vendimos casi todo lo que llevamos y nos faltaron bolsas
      entonces hay que comprar bolsas más grandes y yo mañana hablo con el proveedor de los frascos porque nos
      aumentó otra vez y Nélida va a pedir que nos cambien de lugar`,
    left: [
      'nobody: Nos faltaron bolsas entonces hay que comprar bolsas más grandes',
      'nobody: Yo mañana hablo con el proveedor de los frascos',
      'Nélida: Nélida va a pedir que nos cambien de lugar',
    ],
  },
};

test.each(Object.entries(MEETINGS))('a meeting %s', (_, { talk, left }) => {
  const transcription = talk.trim().replace(/\n\s+/g, talk.includes(': ') ? '\n' : ' ');
  const atlas = {
    of: () => null,
    personCalled: () => undefined,
    names: { people: [], orgs: [], projects: [] },
  };
  const heard = hear(
    spokenSentences({ transcription }),
    atlas as unknown as KnownAtlas,
    '2027-01-05',
  );
  const found = heard.flatMap(({ cls, doer, text }) => {
    if (cls === 'D') return `decided: ${text}`;
    return cls === 'T' ? `${doer ?? 'nobody'}: ${text}` : [];
  });
  expect(found).toEqual(left);
});
