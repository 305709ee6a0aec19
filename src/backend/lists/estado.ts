/** How far the reading of a list is. Rows that are there are shown, whatever a later reading says. */
export type EstadoDeLectura = 'cargando' | 'fallo' | 'vacio' | 'listo';

export function estadoDeLectura(
  { isPending, isError }: { isPending: boolean; isError: boolean },
  count: number,
): EstadoDeLectura {
  if (count > 0) return 'listo';
  if (isError) return 'fallo';
  return isPending ? 'cargando' : 'vacio';
}
