import { plegar } from '../../src/records/search';

/** How much each sentence tells: words that come back in the meeting weigh more, and so do figures. */
export function tellingOf(texts: readonly string[]): (text: string) => number {
  const often = new Map<string, number>();
  for (const text of texts) {
    for (const word of new Set(tellingWords(text))) often.set(word, (often.get(word) ?? 0) + 1);
  }
  return (text) => {
    const words = [...new Set(tellingWords(text))];
    const weight = words.reduce((sum, word) => sum + Math.log(1 + (often.get(word) ?? 0)), 0);
    return weight / Math.sqrt(words.length + 4) + (/\d/.test(text) ? 0.5 : 0);
  };
}

/** The words that a meeting comes back to, as they are written most often. */
export function mainWords(texts: readonly string[], most: number): string[] {
  const spoken = new Map<string, Map<string, number>>();
  for (const text of texts) {
    for (const word of text.match(/\p{L}{5,}/gu) ?? []) {
      const key = plegar(word);
      if (COMMON.has(key)) continue;
      const forms = spoken.get(key) ?? new Map<string, number>();
      forms.set(word.toLowerCase(), (forms.get(word.toLowerCase()) ?? 0) + 1);
      spoken.set(key, forms);
    }
  }
  const total = (forms: Map<string, number>) => [...forms.values()].reduce((a, b) => a + b, 0);
  return [...spoken.values()]
    .filter((forms) => total(forms) > 1)
    .sort((a, b) => total(b) - total(a))
    .slice(0, most)
    .map((forms) => [...forms].sort((a, b) => b[1] - a[1])[0]?.[0] ?? '');
}

const ARTICLES = {
  es: 'el|la|los|las|un|una|del|al|este|esta|nuestro|nuestra|nuestros|nuestras',
  en: 'the|a|an|our|this',
};
const SUBJECT_TIMES = 3;

/** What a meeting is about, as far as its words tell: things with an article that it comes back to. */
export function subjectsOf(
  texts: readonly string[],
  language: 'es' | 'en',
  most: number,
): string[] {
  const named = new RegExp(`(?<!\\p{L})(?:${ARTICLES[language]}) (\\p{Ll}{4,})(?!\\p{L})`, 'giu');
  const things = new Set(
    texts.flatMap((text) => [...text.matchAll(named)].map(([, word]) => plegar(word ?? ''))),
  );
  const times = new Map<string, number>();
  for (const word of texts.flatMap((text) => [...new Set(text.match(/\p{Ll}{4,}/gu))])) {
    if (things.has(plegar(word)) && !COMMON.has(plegar(word)) && !NO_SUBJECTS.has(plegar(word)))
      times.set(word, (times.get(word) ?? 0) + 1);
  }
  return [...times]
    .filter(([, count]) => count >= SUBJECT_TIMES)
    .sort(([, a], [, b]) => b - a)
    .slice(0, most)
    .map(([word]) => word);
}

/** They have an article, too, and are hardly what a meeting is about. */
const NO_SUBJECTS = new Set(
  `lunes martes miercoles jueves viernes sabado domingo enero febrero marzo abril mayo junio julio agosto septiembre
  octubre noviembre diciembre dias meses anos hora horas minuto minutos vista final principio primer primera segundo
  segunda ultimo ultima proximo proxima nuevo nueva gran mayoria resto lado dato idea duda verdad cual cuales unico unica
  persona personas noche tarde tardes mediodia madrugada finde cuatro cinco seis siete ocho nueve diez once doce quince
  mitad veinte veintiuno veintidos veintitres veinticuatro veinticinco veintiseis veintisiete veintiocho veintinueve treinta cien ciento senor senora doctor doctora chicos chicas alguno ninguno resto caso vuelta vez veces lado
  monday tuesday wednesday thursday friday saturday sunday month months year years days hour hours
  minute minutes morning afternoon evening night noon four five seven eight nine time times first second last next same other whole little couple moment point idea question person
  best right only most least rest side case`
    .trim()
    .split(/\s+/),
);

/** Without case, accents and the words of every talk. */
export const tellingWords = (text: string): string[] =>
  (plegar(text).match(/\p{L}{4,}/gu) ?? []).filter((word) => !COMMON.has(word));

/** Words of every meeting: they tell nothing about one. */
const COMMON = new Set(
  `para pero como cuando donde sobre entre desde hasta porque tambien ademas aunque entonces bueno claro igual
  digamos tipo algo alguien nada nadie todo toda todos todas esto esta este esos esas estos estas aquello mismo
  misma otra otro otros otras mucho mucha muchos muchas poco poca muy mas menos bien mejor peor hacer hacemos
  hace hizo haciendo hecho tener tenemos tengo tiene tienen tenia estar estamos estoy estan estaba estado seria
  puede pueden podemos podria puedo vamos vaya viene venir quiero quiere queremos decir digo dice dijo decia
  parece creo creemos pienso capaz quizas obvio ahora luego despues antes siempre nunca todavia manana semana
  cosas cosa parte forma manera tema temas gente gracias perfecto dale listo verdad ejemplo realmente
  solamente basicamente nosotros ustedes ellos ellas estas hablar hablamos mandar mando paso punto momento
  that this these those with from have will would could should about there their they then than what when where
  which while because also just like really think know going want need make maybe okay right yeah thing things
  something anything everything everyone people today tomorrow week good great thanks actually basically kind
  been being were does doing done into over some more most much many very well still here each other`
    .trim()
    .split(/\s+/),
);
