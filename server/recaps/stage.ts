import { findDates, type WrittenOn } from '../../src/records/lines/dates';
import { anyOf, phrase } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';

/** What people say about the call itself, and on their way into it and out of it: it reads like things to do. */

const YOU = '(?:te|os|l[aeo]s?)';
const HAVE_TO = '(?:have|need|got|gotta) (?:to )?';
const SOON = '(?: off| out| now| soon|(?= ?[,.!]|$)| in (?:a|two|five|ten|\\d)| (?:to|on) another)';
const HOUR = `(?:\\d[\\d:]*(?: ?[ap]m)?|${anyOf('noon one two three four five six seven eight nine ten eleven twelve')})`;

const LEAVING = phrase(
  [
    // On the way out
    'me voy(?! a encargar| a ocupar)',
    // But not "a Rosario a firmar el contrato"
    'me tengo que ir(?! .* a \\p{L}+[aei]r(?!\\p{L}))',
    'tengo que (?:irme|ir(?=[,.]| ya| al bano| a (?:comer|dormir))|dejar(?:te|los|las|os)|(?:entrar|conectarme) a otr[ao] (?:reunion|llamada|call|meet))',
    '(?:nos (?:vemos|hablamos)|(?:te|os) veo|te hablo)',
    'hablamos (?=(?:luego|despues|manana|el|la|otro)(?!\\p{L}))',
    `${YOU} dejo(?=[,.]| que | porque |$)`,
    'i.ll (?:let you go|see you|talk to you|catch you)',
    `${HAVE_TO}(?:run|go|leave|drop|jump|head out)${SOON}`,
    `${HAVE_TO}(?:leave|go|be out of here) (?:early|(?:at|by|around) ${HOUR})`,
    `${HAVE_TO}take this(?: call)?`,
    // Errands of one's own
    'a buscar a (?:mi|la nena|el nene|los (?:chicos|nenes))',
    `${HAVE_TO}(?:pick up|drop off|get|grab|feed|walk|close|open|plug in) (?:${[
      `(?:my|the) ${anyOf('son daughter kid kids child children boy boys girl girls wife husband mother mom dad dog')}`,
      `(?:my|the) ${anyOf('lunch coffee charger laptop headphones door window')}`,
      'an? (?:coffee|water|drink|glass)',
    ].join('|')})`,
  ].join('|'),
);

/** For another day, all of this is something to do. */
const MEANWHILE = phrase(
  [
    // How one sees and hears the others
    `${YOU} (?:escucho|pierdo|veo(?=[,.]|$| (?:bien|mal|conge|entre|cort)))`,
    `(?:deci|di|avisa)n?me si (?:me |se )?${anyOf('ve ves ven veis escucha escuchas escuchan oye oyes oyen corta entrecorta entiende')}`,
    '(?:tell me|let me know|shout) if you can|can you (?:hear|see)|excuse (?:my|the)',
    // Whose turn it is, and how long it takes
    `${YOU} (?:sigo|robo|interrumpo|corto|felicito|deseo|paso con)`,
    `${YOU} (?:hago una (?:pregunta|consulta)|pregunto (?:una cosa|algo))`,
    `${YOU} pido (?:disculpas|perdon|permiso|paciencia|un (?:segundo|minuto))`,
    `${YOU} (?:(?:paso|doy|cedo) la palabra|(?:lo )?resumo (?:en|rapid\\p{L}+))`,
    `^(?:\\p{L}+,? )?${YOU} cuento`,
    `${anyOf('cont corrig corrij disculp perdon escuch cre esper banc aguant imagin')}[aei]n?(?:me|nos)`,
    'cuentame|cuentanos|explicame|tengo que cortar|me van? a (?:matar|odiar)',
    'avisan?me cualquier cosa|m(?:o|ue)stran?me (?:la |tu )?pantalla',
    'i.ll (?:keep (?:it|this) (?:short|brief|quick)|(?:un)?mute|leave you to|take that as)',
    'i.ll (?:(?:stop|start) (?:sharing|recording|talking)|hand (?:it |you )?(?:over|back) to)',
    'give me (?:a|one|two) (?:sec|min|mom)\\p{L}*|while we.re at it|hagamos una (?:pausa|ronda)',
    // The screen
    `${YOU} (?:comparto|muestro) (?:la |mi )?pantalla|ahora ${YOU} (?:comparto|muestro)`,
    '(?:i.ll|going to) share (?:my|the screen)',
    // What comes next in the talk, and what one thinks
    'vamos a (?:ver|empezar|arrancar|seguir|pasar|hablar|repasar)|hay que ver|^(?:bueno,? |y )?a ver',
    'voy a (?:compartir|mostrar|contar|empezar|grabar|decir|ser)',
    'se van? a (?!encargar|ocupar|fijar|comunicar)\\p{L}+',
    'i (?:have to|must|should|.ll|will) (?:say|mention|admit|be honest)|i(?:.ll| will)? have to think',
    'you(?:.ll| will) (?:love|like|see|enjoy|notice)|(?:was|were) going to',
    'let me (?!know|have|ask|find out|look into|get back|talk|confirm|(?:check|see) .*(?:with|later|after|tonight|and) )\\p{L}+',
    `let.s ${anyOf(`start see begin wrap continue jump dive talk discuss hear recap pause hope say call.it
      get.(?:started|going|into) move.(?:on|to) go.(?:on|ahead|over|through|back|around) skip.to keep.(?:in.touch|going|moving) take.(?:a|two|five|ten)`)}`,
  ].join('|'),
);

/** What is left of a sentence without such talk, which may stand beside a promise: "Los dejo, mañana les escribo." */
export function withoutStage(text: string, date: WrittenOn): string {
  const clauses = text.split(/(?<=[,;:]) /);
  const isLater = (clause: string) =>
    findDates(clause, date).some(({ temporality }) => temporality === 'futuro');
  const rest = clauses.filter((clause) => {
    const folded = plegar(clause);
    return !LEAVING.test(folded) && (!MEANWHILE.test(folded) || isLater(clause));
  });
  if (rest.length === clauses.length) return text;
  return rest.join(' ').replace(/[,;:]$/, '.');
}
