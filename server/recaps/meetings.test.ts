import { expect, test } from 'vitest';
import { atlasOf } from '../atlas/known';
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
  'in a publishing house': {
    talk: `
      Ramón: Las fotos llegaron el jueves, pero, eh, no me convencen las del flan. Están oscuras.
      Lucía: Ajá. ¿Y el presupuesto de la imprenta? Eso lo tenía Nico, ¿no?
      Nico: Sí, presente. A ver... uno de ochocientos cuarenta mil y otro de, pará que lo busco, novecientos diez.
      Lucía: Listo, entonces vamos con el de novecientos diez. Nico, ¿les confirmás vos?
      Nico: Dale, les escribo ahora cuando cortamos.
      Lucía: Genial. Y pediles que nos manden una prueba de color antes de tirar todo.
      Nico: Sí, sí, obvio.
      Pilar: Che, qué frío que hace, ¿no? Acá no anda la calefacción desde ayer.
      Lucía: Quedamos en el sábado veintisiete, entonces.
      Pilar: Anoto. Yo me encargo de las invitaciones, pero necesito la tapa definitiva.
      Ramón: La tapa la termina Julieta esta semana, me lo prometió.
      Pilar: ¿Y la nota con la radio? Me escribieron ayer otra vez.
      Lucía: Ay, la radio. Esta tarde les contesto, sin falta.
      Lucía: No, pará, el martes tengo al nene en el dentista. ¿Podés ir vos, Pilar?
      Pilar: El martes... sí, puedo.
      Lucía: Buenísimo, vas vos entonces.
      Ramón: Volví. Era el correo.
      Lucía: Ah, Nico, una última: falta actualizar la lista de librerías, hay tres que cerraron.
      Nico: Uf, sí. ¿Para cuándo?
      Lucía: Para fin de mes está bien.
      Nico: Ok, lo hago.
      Lucía: Bueno, gracias a todos, los dejo que Pilar se tiene que ir.`,
    left: [
      'decided: Listo, entonces vamos con el de novecientos diez.',
      'Nico: Nico, ¿les confirmás vos?',
      'Nico: Y pediles que nos manden una prueba de color antes de tirar todo.',
      'decided: Quedamos en el sábado veintisiete, entonces.',
      'Pilar: Yo me encargo de las invitaciones, pero necesito la tapa definitiva.',
      'Julieta: La tapa la termina Julieta esta semana, me lo prometió.',
      'Lucía: Esta tarde les contesto, sin falta.',
      'Pilar: ¿Podés ir vos, Pilar? Buenísimo, vas vos entonces.',
      'Nico: Ah, Nico, una última: falta actualizar la lista de librerías, hay tres que cerraron. Para fin de mes está bien. Ok, lo hago.',
    ],
  },
  'about a move': {
    talk: `
      Marcus: No worries. So, um, the move. We've got, what, five weeks?
      Dev: One's twenty-eight hundred, the other one is, hang on, thirty-four hundred.
      Marcus: It's six hundred bucks. Let's go with the second one.
      Dev: Cool, I'll call them back this afternoon.
      Marcus: And ask them if they do weekends.
      Dev: Sure, will do.
      Joan: She told me it takes three weeks to get a line, so we'd better order it, like, now.
      Marcus: Oh wow. Okay. Can you do that, Joan? Just so it's not late.
      Joan: Yeah, I'll order it today. Which plan, though?
      Marcus: Did anybody watch the game last night?
      Dev: Don't. Don't even start.
      Marcus: Yeah. Somebody needs to call the school and see if they can pick them up.
      Joan: I know the principal, I can call her.
      Marcus: They're fixing the elevator in February. The whole first week, I think.
      Marcus: Hmm. Yeah. I'll check with the building if the freight one works.
      Marcus: Oh, and insurance. Our policy is for this address only.
      Dev: Ugh, insurance.
      Marcus: I'll deal with it.
      Dev: I'm not taking the plants. I killed the last one.
      Marcus: Priya can take them, she has the big car. I'll ask her tomorrow.
      Joan: Okay. I gotta jump, I have a call at eleven.`,
    left: [
      "decided: Let's go with the second one.",
      "Dev: Cool, I'll call them back this afternoon.",
      'Dev: And ask them if they do weekends.',
      "Joan: She told me it takes three weeks to get a line, so we'd better order it, like, now. Can you do that, Joan? Yeah, I'll order it today.",
      'Joan: Somebody needs to call the school and see if they can pick them up. I know the principal, I can call her.',
      "Marcus: I'll check with the building if the freight one works.",
      "Marcus: Our policy is for this address only. I'll deal with it.",
      "Marcus: Priya can take them, she has the big car. I'll ask her tomorrow.",
    ],
  },
  'of neighbours': {
    talk: `
      Estela: Bueno, rápido. El ascensor: compré el repuesto yo y lo reparé a medias con el técnico.
      Rubén: Yo a las nueve me tengo que ir, tengo a los chicos solos.
      Marta: ¿Cuánto sale el cable?
      Estela: Le pido el presupuesto mañana.
      Marta: Pedile también el seguro, que la otra vez no lo tenía.
      Estela: Sí, se lo pido.
      Rubén: La terraza. Yo compro la membrana.
      Marta: Yo la subo, que tengo la llave.
      Estela: Yo llamo al del sexto, que sigue debiendo tres meses.
      Marta: No, dejá, lo llamo yo.
      Estela: Esperemos que pague. Julio tiene que traer las llaves nuevas.
      Marta: Las expensas quedan en seis mil, entonces.
      Rubén: Dale. Pasamos la próxima reunión al martes.`,
    left: [
      'Estela: ¿Cuánto sale el cable? Le pido el presupuesto mañana.',
      'Estela: Pedile también el seguro, que la otra vez no lo tenía. Sí, se lo pido.',
      'Rubén: Yo compro la membrana.',
      'Marta: Yo compro la membrana. Yo la subo, que tengo la llave.',
      'Marta: Yo llamo al del sexto, que sigue debiendo tres meses. No, dejá, lo llamo yo.',
      'Julio: Julio tiene que traer las llaves nuevas.',
      'decided: Las expensas quedan en seis mil, entonces.',
      'decided: Pasamos la próxima reunión al martes.',
    ],
  },
  'in a studio': {
    talk: `
      Nina: I have to leave at eleven, so let's be quick.
      Omar: I still have to write the show notes.
      Jess: I can do the cover.
      Omar: And somebody needs to email the guest, she asked for the link.
      Jess: I'll email her.
      Nina: We don't have to send it to the sponsor first, they trust us.
      Omar: I'll record the new ad tomorrow.
      Jess: I'll put it on the website.
      Nina: Oh, and June has to sign the release form.
      Jess: I really should update the price list, too.
      Omar: We moved the live show to March 6th, by the way.`,
    left: [
      'Omar: I still have to write the show notes.',
      'Jess: I can do the cover.',
      "Jess: And somebody needs to email the guest, she asked for the link. I'll email her.",
      "Omar: I'll record the new ad tomorrow.",
      "Jess: I'll record the new ad tomorrow. I'll put it on the website.",
      'June: Oh, and June has to sign the release form.',
      'Jess: I really should update the price list, too.',
      'decided: We moved the live show to March 6th, by the way.',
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
  const heard = hear(spokenSentences({ transcription }), atlasOf([]), '2027-01-05');
  const found = heard.flatMap(({ cls, doer, text }) => {
    if (cls === 'D') return `decided: ${text}`;
    return cls === 'T' ? `${doer ?? 'nobody'}: ${text}` : [];
  });
  expect(found).toEqual(left);
});
