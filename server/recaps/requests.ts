import { classOf } from '../../src/records/lines/classify';
import type { WrittenOn } from '../../src/records/lines/dates';
import { TO_WHOM } from '../../src/records/lines/doers';
import { anyOf, phrase } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import { isOffer } from './promises';

/** What people ask of each other while they talk, and how they say yes to it. */

/** What somebody knows, wants or is, and other words that end like "mandás". */
const NO_ORDER =
  anyOf(`sabes decis dices tenes tienes queres quieres podes puedes estas eras ves crees pensas piensas
  venis vas conoces mas ademas jamas antes despues entonces gracias es`);
/** "Vos te encargás", "encargate", "acordate de": somebody else's to do. */
const YOURS = phrase(
  [
    'te (?:encargas|ocupas)|encargate|ocupate|fijate (?!que|vos)|(?:acordate|acuerdate) de',
    `(?:vos|tu) (?:${TO_WHOM})?(?!${NO_ORDER} )\\p{L}{3,}[aei]s|(?!${NO_ORDER} )\\p{L}{3,}[aei]s vos`,
    'necesito que (?:vos |tu )?(?:(?:me|le|les) )?\\p{L}+[ae]s|i need you to',
    'you.ll (?:take|do|send|write|handle|own)|you (?:take care of|handle|own)|remind me to|make sure',
  ].join('|'),
);
/** Verbs that one is told with any little word behind them, and words that only look so. */
const TOLD =
  anyOf(`mand pas avis arm pon dec tra hac carg anot guard compr ped envi busc revis llev escrib prepar encarg
  ocup fij acord termin arregl imprim sub agend reserv confirm cambi borr`);
const NOT_TOLD = `(?:${anyOf('vale sale dale chile hole disculp perdon espera mira imagin felicit while frame prime')}|dej[ae]n?me (?:que |\\p{L}+[aei]r))`;
/** "Cambiale la pulsera", "ponelo en la agenda", "díganme", but not "dale" or "canales". */
const ORDER = new RegExp(
  `^(?:(?:vos|tu|usted|ustedes) )?(?!${NOT_TOLD})(?:${[
    '\\p{L}{2,}[aei](?:me|le|mel[ao]|sel[ao])',
    `${TOLD}[aei](?:l[aeo]s?|te|nos)`,
    '\\p{L}{2,}[ae]n(?:me|nos|l[aeo]s?)',
    '\\p{L}{2,}[aei]d(?:me|nos|l[aeo]s?|mel[ao]s?|sel[ao]s?)',
  ].join('|')})(?!\\p{L})`,
  'u',
);
const YOU = /^you (?!know|see|mean|are|were|have|had|can|will|said|did|do\b|don|love|get)/iu;
/** `own` is what was said without what comes before it. */
export const isOrder = (text: string, own: string, date: WrittenOn) =>
  YOURS.test(plegar(text)) ||
  ORDER.test(plegar(own)) ||
  (YOU.test(own) && classOf(own.replace(YOU, ''), date) === 'T');

const REQUEST = phrase(
  [
    '(?:podes|puedes|podrias|puede|podeis|pueden|podrian) (?!ver|escuchar|creer|repetir|decir|ser|ir(?! (?:vos|tu|al?|hasta)(?!\\p{L}))|estar|haber)\\p{L}*[aei]r(?:me|te|se|nos|l[aeo]s?)*',
    `${TO_WHOM.replace('te|', 'me|te|')}${anyOf(`mandas pasas envias avisas confirmas compartis armas preparas revisas haces
      escribis escribes traes conseguis reenvias mandais pasais enviais avisais confirmais preparais`)}`,
    `would you mind|(?:can|could|would|will) (?:you|somebody|someone|anyone|anybody|one of you) (?:please )?(?!hear|see|repeat|say|imagine|believe|explain|tell)\\p{L}+`,
  ].join('|'),
);
const isRequest = (text: string) => REQUEST.test(plegar(text));
const ACCEPTED =
  /^(?:si|dale|claro|ok|okay|obvio|bueno|perfecto|buenisimo|genial|excelente|listo|de una|por supuesto|va|vale|ahora|ya|oido|por favor|en un rato|lo hago|sure|please|fine|right|yes|yeah|yep|not at all|of course|no problem|absolutely|will do|happy to|i guess|i suppose|i won.t|i.ll)(?!\p{L})/u;

/** "El martes… sí, puedo." */
const AT_LAST =
  /[.,…] ?(?:si|yes|yeah|ok|dale),? (?:puedo|lo hago|voy|i can|i will|i.ll)(?!\p{L})/u;

export const isYes = (text: string) => ACCEPTED.test(plegar(text)) || AT_LAST.test(plegar(text));

/** "Who's going to write to them?" — "I will." */
const WHO_WILL =
  /(?:^|[^\p{L}])(?:who.s (?:going|gonna)|who (?:will|can|wants)|quien (?:va|puede|quiere|se)) .*\?$/u;
const I_WILL_DO = /^(?:yo|i will|i.ll|i can|me)(?!\p{L})/u;

/** Whether somebody does what was asked for, or lets the other do it. */
export const isAccepted = (asked: string, answer: string): boolean =>
  ((isRequest(asked) || isOffer(asked)) && isYes(answer)) ||
  (WHO_WILL.test(plegar(asked)) && I_WILL_DO.test(plegar(answer)));
export const isOwnOffer = (text: string) => isOffer(text) && !isRequest(text);

const ANYBODY =
  /(?:alguien (?:tiene|tendria) que|(?:somebody|someone) (?:needs|has|should|ought) (?:to )?) ?(\p{L}+)/u;

/** "Alguien tiene que pasar por la imprenta." — "Estoy cerca, paso yo." */
export function takesIt(asked: string, answer: string): boolean {
  const [, verb = ''] = ANYBODY.exec(plegar(asked)) ?? [];
  const stem = verb.replace(/[aei]r$/, '');
  const own = `(?:${stem}o|(?:voy a|puedo) ${verb}|i(?:.ll| can| will|.m going to) ${verb})`;
  return verb !== '' && new RegExp(`(?<!\\p{L})${own}(?!\\p{L})`, 'u').test(plegar(answer));
}
