const MOST = 400;

/** What was said last: names and terms are then written as before. */
export function armarPrompt({ contexto }: { contexto: string }): string {
  if (contexto.length <= MOST) return contexto;
  const end = contexto.slice(-MOST);
  return end.slice(end.indexOf(' ') + 1);
}
