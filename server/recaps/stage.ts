import { findDates, type WrittenOn } from '../../src/records/lines/dates';
import { anyOf, phrase } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';

/** What people say about the call itself, and on their way into it and out of it: it reads like things to do. */

const YOU = '(?:te|os|l[aeo]s?)';
const ONES_OWN =
  '(?:my|the) (?:son|daughter|kids?|children|boys?|girls?|wife|husband|mother|mom|dad|dog|lunch|coffee|charger|laptop|headphones|door|window)';

const LEAVING = phrase(
  [
    'me voy(?! a encargar| a ocupar)|(?:me )?tengo que (?:irme|ir(?=[,.]| ya| al bano| a (?:buscar|comer|dormir))|dejar(?:te|los|las|os))',
    'nos (?:vemos|hablamos)|(?:te|os) veo|hablamos (?=(?:luego|despues|manana|el|la|otro)(?!\\p{L}))|te hablo',
    `${YOU} dejo(?=[,.]| que | porque |$)`,
    'i.ll (?:let you go|see you|talk to you|catch you)',
    '(?:have|need|got|gotta) (?:to )?(?:run|go|leave|drop|jump|head out)(?: off| out| now| soon|(?= ?[,.!]|$)| in (?:a|two|five|ten|\\d)| (?:to|on) another)',
    `(?:have|need|got|gotta) (?:to )?(?:pick up|drop off|get|grab|feed|walk|close|open|plug in) (?:${ONES_OWN}|an? (?:coffee|water|drink|glass))|(?:have|need) to take this(?: call)?`,
  ].join('|'),
);

/** For another day, all of this is something to do. */
const MEANWHILE = phrase(
  [
    `${YOU} (?:veo(?=[,.]|$| (?:bien|mal|conge|entre|cort))|escucho|pierdo|sigo|robo|interrumpo|corto|felicito|deseo|paso con|hago una (?:pregunta|consulta)|pregunto (?:una cosa|algo))`,
    `${YOU} (?:pido (?:disculpas|perdon|permiso|paciencia|un (?:segundo|minuto))|(?:paso|doy|cedo) la palabra|(?:lo )?resumo (?:en|rapid\\p{L}+))`,
    `${YOU} (?:comparto|muestro) (?:la |mi )?pantalla|ahora ${YOU} (?:comparto|muestro)|me van? a (?:matar|odiar)`,
    'tengo que cortar|vamos a (?:ver|empezar|arrancar|seguir|pasar|hablar|repasar)',
    'voy a (?:compartir|mostrar|contar|empezar|grabar|decir|ser)|hay que ver|^(?:bueno,? |y )?a ver|^(?:\\p{L}+,? )?(?:te|l[aeo]s?|os) cuento',
    'se van? a (?!encargar|ocupar|fijar|comunicar)\\p{L}+',
    `${anyOf('cont corrig corrij disculp perdon escuch cre esper banc aguant imagin')}[aei]n?(?:me|nos)|cuentame|cuentanos|explicame`,
    `(?:deci|di|avisa)n?me si (?:me |se )?${anyOf('ve ves ven veis escucha escuchas escuchan oye oyes oyen corta entrecorta entiende')}`,
    'i(?:.ll| will)? have to think|i (?:have to|must|should|.ll|will) (?:say|mention|admit|be honest)|you(?:.ll| will) (?:love|like|see|enjoy|notice)',
    'let me (?!know|have|ask|find out|look into|get back|talk|confirm|(?:check|see) .*(?:with|later|after|tonight|and) )\\p{L}+',
    'i.ll (?:keep (?:it|this) (?:short|brief|quick)|(?:stop|start) (?:sharing|recording|talking)|(?:un)?mute|share my|hand (?:it |you )?(?:over|back) to|leave you to|take that as)',
    '(?:tell me|let me know|shout) if you can|can you (?:hear|see)|(?:was|were) going to|while we.re at it|excuse (?:my|the)|give me (?:a|one|two) (?:sec|min|mom)\\p{L}*|hagamos una (?:pausa|ronda)|going to share',
    `let.s ${anyOf(`start see begin wrap continue jump dive talk discuss hear recap pause hope say call.it
      get.(?:started|going|into) move.(?:on|to) go.(?:on|ahead|over|through|back|around) take.(?:a|two|five|ten)`)}`,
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
