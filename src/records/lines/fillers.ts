/** What people begin with while they talk, before they say anything. */
const FILLER =
  /^(?:sí,? que|otra cosa|\p{L}+ tema|porque|uf|uy|perdón|bueno|dale|sí|si(?=[,.])|ok|okay|perfecto|listo|entonces|y|pero|che|ah|claro|genial|buen[ií]simo|excelente|b[aá]rbaro|exacto|aj[aá]|mmm?|hmm+|vale|despues|después|luego|igual|vos|tú|usted|sure|yes|yeah|well|so|and|great|perfect|nice|cool|awesome|alright|oh|uh|um|right|then|sorry|thanks|maybe|please|porfa|por favor)[,.]?\s+/iu;
const CALLED = /^\p{Lu}\p{Ll}+,\s+/u;
export function withoutFillers(text: string): string {
  const rest = text.replace(FILLER, '');
  return rest === text ? text : withoutFillers(rest);
}
/** What was said, as one would note it: without "bueno, sí, dale, entonces". What was noted stays as it is. */
export function asNoted({ text, isNoted }: { text: string; isNoted: boolean }): string {
  const own = isNoted ? text : withoutFillers(text);
  return own.replace(/^[¿¡]?\p{Ll}/u, (first) => first.toUpperCase());
}
/** Also without whom one speaks to. */
export const withoutLead = (text: string) =>
  withoutFillers(withoutFillers(text).replace(CALLED, ''));
