const LONGEST = 100;

/** What is made out of a long text is called by how it begins, and holds all of it. */
export function nombreYTexto(text: string): { nombre: string; cuerpo: string } {
  const cuerpo = text.trim();
  const [linea = ''] = cuerpo.split('\n');
  if (cuerpo.length <= LONGEST && linea === cuerpo) return { nombre: cuerpo, cuerpo: '' };
  const [frase = linea] = /^.+?[.!?…](?=\s)/.exec(linea) ?? [];
  if (frase.length <= LONGEST) return { nombre: frase.replace(/[.\s]+$/, ''), cuerpo };
  const corte = frase.lastIndexOf(' ', LONGEST);
  return { nombre: `${frase.slice(0, corte > 0 ? corte : LONGEST)}…`, cuerpo };
}
