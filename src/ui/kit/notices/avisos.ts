import { type BusEvents, eventBus } from '../../../backend/events';
import { traducir } from '../../../i18n';

export type OfertaDeDeshacer = BusEvents['undo:show'];

/** Offers to take back what was just done. A newer offer takes the place of this one. */
export function ofrecerDeshacer(oferta: OfertaDeDeshacer): void {
  eventBus.emit('undo:show', oferta);
}

/** Tells in one short sentence that something failed. */
export function mostrarError(mensaje?: string): void {
  eventBus.emit('error:show', {
    id: freshId(),
    mensaje: mensaje || traducir('No se pudo guardar el cambio.'),
  });
}

/** Says that something was done, or what is good to know, where the screen doesn't show it by itself. */
export function avisar(
  mensaje: string,
  { tipo = 'exito', duracion }: { tipo?: 'exito' | 'info'; duracion?: number } = {},
): void {
  eventBus.emit('notice:show', { id: freshId(), mensaje, tipo, duracion });
}

const freshId = () => Math.random().toString(36).slice(2);
