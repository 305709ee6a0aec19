/** The key under which two spellings are the same word: case, edge blanks and accents don't count. */
export function claveSinAcentos(text: string | null | undefined): string {
  return (text ?? '')
    .trim()
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
}

/** The same for names, in which blanks of any kind and number count as one. */
export function normalizarNombre(name: string | null | undefined): string {
  return claveSinAcentos(withPlainBlanks(name)).replace(/\s+/g, ' ');
}

/** A name as it is shown: without the organization that the title of a pill carries, as in "Ana @ Acme". */
export function limpiarNombre(name: string | null | undefined): string {
  const [own = ''] = (name ?? '').split(/\s@\s/, 1);
  return withPlainBlanks(own).trim();
}

/** Lists of names go by this: case and accents don't count, and "Etapa 2" comes before "Etapa 10". */
export const compararNombres = (one: string | null | undefined, other: string | null | undefined) =>
  inOrder.compare(one ?? '', other ?? '');

const inOrder = new Intl.Collator('es', { numeric: true, sensitivity: 'base' });

const withPlainBlanks = (name: string | null | undefined) =>
  (name ?? '').replace(/[\u00a0\u200b]/g, ' ');
