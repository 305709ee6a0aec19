import { type BusEvents, eventBus } from '../../../backend/events';
import { traducir } from '../../../i18n';

export type OfertaDeDeshacer = BusEvents['undo:show'];
export type AvisoDeError = BusEvents['error:show'];

/** Offers to take back what was just done. A newer offer takes the place of this one. */
export function ofrecerDeshacer(oferta: OfertaDeDeshacer): void {
  eventBus.emit('undo:show', oferta);
}

/** Tells in one short sentence that something failed. */
export function mostrarError(mensaje?: string): void {
  eventBus.emit('error:show', {
    id: Math.random().toString(36).slice(2),
    mensaje: mensaje || traducir('No se pudo guardar el cambio.'),
  });
}
