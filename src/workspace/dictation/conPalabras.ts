/** A text with the words that were heard in the place where it ended when somebody began to speak. */
export function conPalabras(texto: string, palabras: string, lugar: number): string {
  const antes = texto.slice(0, lugar).trimEnd();
  const despues = texto.slice(lugar).trimStart();
  return [antes, palabras, despues].filter(Boolean).join(' ');
}
