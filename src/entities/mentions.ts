import { type EntityTypeKey, normalizarTipoDeEntidad } from '../records/entity';
import { limpiarNombre } from '../records/names';
import { LAYERS } from '../ui/layers';

// The card that opens over a pill

export const ANCHO_DE_TARJETA = 288;
export const CAPA_DE_TARJETA = LAYERS.mentionCard;
/** Milliseconds over a chip before its card opens, and after leaving it before the card closes. */
export const DEMORA_DE_TARJETA = 350;
export const DEMORA_DE_CIERRE = 200;

// Pills that the editor draws inside rich content

export const KB_PILL_SELECTOR = '.kb-entity-pill';
export const DEMORA_EN_CONTENIDO = 350;
export const CIERRE_EN_CONTENIDO = 200;

/** Which entity such a pill stands for. */
export function pildoraDesdeElemento(
  element: HTMLElement,
): { nombre: string; tipo: EntityTypeKey } | null {
  const nombre =
    element.dataset.nombre || limpiarNombre(element.title) || limpiarNombre(element.textContent);
  return nombre ? { nombre, tipo: normalizarTipoDeEntidad(element.dataset.tipo) } : null;
}
