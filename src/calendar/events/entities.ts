import type { EntidadElegida } from '../../items/move/useElegirDestino';
import { normalizarTipoDeEntidad } from '../../records/entity';
import { LISTA_DE_TIPO, type RelatedEntities } from '../../records/task';

/** What something is about, with one more; null where it was about that already. */
export function conEntidad(
  related: RelatedEntities = {},
  { id, tipo, nombre }: EntidadElegida,
): RelatedEntities | null {
  const list = LISTA_DE_TIPO[normalizarTipoDeEntidad(tipo)];
  const items = related[list] ?? [];
  const isThere = items.some((item) => typeof item === 'object' && String(item.id) === String(id));
  return isThere ? null : { ...related, [list]: [...items, { id, name: nombre }] };
}
