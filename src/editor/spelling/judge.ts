/** One dictionary. */
export interface Dictionary {
  spell(word: string): boolean;
  suggest(word: string): string[];
}

export interface Dictionaries {
  es: Dictionary;
  en: Dictionary;
}

const PLAIN: Record<string, string> = { á: 'a', é: 'e', í: 'i', ó: 'o', ú: 'u' };
const ACCENTED: Record<string, string> = { a: 'á', e: 'é', i: 'í', o: 'ó', u: 'ú' };
const PRONOUNS = /^(.{2,}?)(?:me|te|se|nos|les?|l[oa]s?)+$/;

/** Whether a word is right, also in the forms of verbs that the Spanish dictionary lacks. */
export function isRight(word: string, { es, en }: Dictionaries): boolean {
  const low = lower(word);
  const isKnown = [low, word.normalize()].some((form) => es.spell(form) || en.spell(form));
  return isKnown || isVoseo(low, es) || hasPronouns(low, es);
}

const lower = (word: string) => word.normalize().toLocaleLowerCase();

/** "tomá", "tenés" and "decí" count as "tomar", "tener" and "decir". */
function isVoseo(low: string, es: Dictionary): boolean {
  const [, stem, vowel = ''] = low.match(/^(.*)([áéí])s?$/) ?? [];
  return stem !== undefined && es.spell(`${stem}${PLAIN[vowel]}r`);
}

/** "contame" is "contar", "dámelo" is "dar". */
function hasPronouns(low: string, es: Dictionary): boolean {
  const verb = low.match(PRONOUNS)?.[1] ?? '';
  return (/[aei]$/.test(verb) && es.spell(`${verb}r`)) || isVoseoStem(verb, es);
}

const isVoseoStem = (verb: string, es: Dictionary) => !verb.endsWith('s') && isVoseo(verb, es);

/** The one right form that differs in its accents alone, which is quickly found. */
export function accentedForm(word: string, { es, en }: Dictionaries): string | null {
  const low = lower(word);
  const plain = low.replace(/[áéíóú]/g, (vowel) => PLAIN[vowel] ?? vowel);
  const accented = [...plain].flatMap((letter, at) => {
    const vowel = ACCENTED[letter];
    return vowel ? [plain.slice(0, at) + vowel + plain.slice(at + 1)] : [];
  });
  const forms = [
    ...(plain !== low && (es.spell(plain) || en.spell(plain)) ? [plain] : []),
    ...accented.filter((form) => form !== low && es.spell(form)),
  ];
  return forms.length === 1 ? asWritten(forms[0], word) : null;
}

/** What the Spanish dictionary offers, if that is one word. Looking for it can take a quarter of a second. */
export function suggestion(word: string, { es }: Dictionaries): string | null {
  const found = es.suggest(lower(word));
  return found.length === 1 ? asWritten(found[0], word) : null;
}

function asWritten(form = '', word: string): string {
  const first = word.normalize().charAt(0);
  const isCapital = first !== first.toLocaleLowerCase();
  return isCapital ? form.charAt(0).toLocaleUpperCase() + form.slice(1) : form;
}
