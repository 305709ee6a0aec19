import { withoutWhen } from '../../src/records/lines/classify';
import { findDates, type WrittenOn } from '../../src/records/lines/dates';
import { I_DO, isHabit, TO_WHOM } from '../../src/records/lines/doers';
import { withoutLead } from '../../src/records/lines/fillers';
import { anyOf, NO_DEED, NO_DEED_TO_COME, phrase, WILL_DO } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';

/** What people take on themselves while they talk: "le escribo hoy", "yo me encargo", "I'll look into it". */

/** What one feels, knows and says is nothing to do. */
const NO_DOING =
  anyOf(`tengo veo creo siento digo entiendo dudo quiero necesito conozco recuerdo odio amo juro cuento
  explico agradezco debo puedo pienso espero imagino escucho acuerdo mismo nuevo otro unico ultimo primero bueno
  malo raro lindo feo mano foto moto radio`);
/** Of other verbs only this tells "te afino el piano a la tarde" from "te noto cansado". */
const LATER =
  'hoy|manana|luego|despues|cuando|apenas|antes|en (?:un rato|cuanto|dos|tres)|a la (?:tarde|noche)|esta (?:tarde|noche|semana)|(?:el|para el|este) (?:lunes|martes|miercoles|jueves|viernes|sabado|domingo)';
const GIVEN = phrase(
  `${TO_WHOM}${I_DO}|(?:te|les?|l[ao]s?) (?!${NO_DOING}(?!\\p{L}))\\p{L}{3,}o(?= yo|.* (?:${LATER}))|se l[ao]s? digo|les? digo a \\p{L}+ que`,
);
/** "La paso bien", "lo veo difícil". */
const NO_GIVING = phrase(
  '(?<!(?:se|te) )(?:la|lo) (?:paso|veo)(?! (?:manana|hoy|el|con|yo|a la|esta))',
);
const I_MYSELF = phrase(
  `yo (?:mism[oa] )?(?:${TO_WHOM})?${I_DO}|${I_DO} yo|voy yo|(?:lo|la|los|las) tengo yo`,
);
/** At the head, behind "bueno" and the like, a verb alone will do where a day is named. */
const BEGINS_WITH_DOING = new RegExp(
  `^(?:${[
    `(?:yo )?(?:${TO_WHOM})?${I_DO}|l[ao]s? (?!(?:ten|deb|necesit|quer)[ae]mos)\\p{L}{3,}[aei]mos`,
    'i can (?!see|hear|tell|only|not|barely|still|feel|remember|t\\b)\\p{L}+',
    'i.m (?!going|having|being|leaving|working|coming|seeing)\\p{L}+ing',
  ].join('|')})(?!\\p{L})`,
  'u',
);
/** "Escribiré" and "compremos", but neither "queremos" nor "esperemos". */
const I_WILL = new RegExp(
  `(?<!\\p{L})(?:${WILL_DO}|(?<!(?:ojalá|que|cuando) )(?!${NO_DEED_TO_COME}|${anyOf('esper entr par logr corr enter quer')}emos)\\p{L}+remos)(?!\\p{L})`,
  'u',
);
const TAKEN_ON = phrase(
  [
    'me (?:encargo|ocupo|comprometo)|voy a ir (?:a|al|hasta|yo)',
    '(?<!no )(?<!no l[ao]s? )puedo (?!ser|estar|decir|ver|creer|ir|haber|entender)\\p{L}+[aei]r(?:l[aeo]s?|te)?',
    'i can (?:put together|draw up|draft|bring|drop|pick up|order|print|do|take|handle|send|write|check|prepare|ask|call|fix|book|update|set|get|make|look into)',
    'i.m (?:gonna|going to) (?!be|have|say|see|go|miss|tell)\\p{L}+',
    `(?:podriamos|conviene|convendria|estaria bueno|lo que falta es) \\p{L}+[aei]r(?:l[aeo]s?)?`,
    'i.ll (?:check|ask|do|take|look into|get back)|let me (?:check|ask|find out|look into|get back|talk|confirm)',
    'dej[ae]n?me (?:que lo |(?:pregunt|averigu|consult|confirm|habl|charl)ar)',
  ].join('|'),
);
const I_WILL_DO = new RegExp(
  `^i.ll (?!${NO_DEED}|(?:say|admit|guess)(?!\\p{L}))\\p{L}+ \\p{L}`,
  'u',
);
/** "Cambio la fecha en el grupo", which no noun goes on with. */
const DOES_A_THING = new RegExp(
  `(?!(?:paso|llamo|veo|dejo|hablo) )${I_DO} (?:el|la|los|las) \\p{L}`,
  'u',
);
const SOON = phrase('(?:a|en) la (?:tarde|noche|manana)|al mediodia');

const FEWEST_WORDS = 3;

export function isPromise(text: string, date: WrittenOn): boolean {
  // Without accents "te mandó" would be "te mando".
  const folded = plegar(text.replace(/\p{L}+ó(?!\p{L})/gu, '…'))
    .split(/(?<=[,;]) /)
    .filter((clause) => !isHabit(clause))
    .join(' ');
  if (!folded) return false;
  // "Yo llamo": what, somebody has just said.
  if (text.split(' ').length < FEWEST_WORDS) return I_MYSELF.test(folded);
  if (TAKEN_ON.test(folded) || I_WILL.test(text.toLowerCase())) return true;
  if (I_WILL_DO.test(plegar(withoutLead(text)))) return true;
  if (NO_GIVING.test(folded)) return false;
  if (GIVEN.test(folded) || I_MYSELF.test(folded)) return true;
  if (withoutLead(folded).search(DOES_A_THING) === 0) return true;
  const dates = findDates(text, date);
  const isToCome = dates.some(({ temporality }) => temporality !== 'pasado');
  if (!isToCome && !SOON.test(folded)) return false;
  const withoutDates = dates
    .reduce((rest, found) => rest.replace(found.text, ''), text)
    .replace(/\s+/g, ' ');
  return withoutDates
    .split(/[,;]/)
    .some((clause) =>
      BEGINS_WITH_DOING.test(plegar(withoutWhen(withoutLead(clause.trim()), date))),
    );
}

/** "¿Les aviso a los mozos?" */
const OFFER = phrase(`${TO_WHOM}${I_DO}`);
export const isOffer = (text: string) => /\?\s*$/.test(text) && OFFER.test(plegar(text));
