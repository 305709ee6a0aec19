import { type EstadoDeNavegacion, ITEM_DE_SECCION } from './state';
import { abrirCosa, type Evento } from './things';

/** The events, in their order, that make the application show a state, perhaps in place of another one. */
export function eventosDeNavegacion(
  { seccion, sub, item }: EstadoDeNavegacion,
  antes?: EstadoDeNavegacion,
): Evento[] {
  const vista = sub ?? (item ? antes?.sub === 'grafo' && 'ficha' : 'atlas');
  const aSeccion = { seccion, ...(seccion === 'status' && vista && { sub: vista }) };
  const eventos: Evento[] = [['qv:ir-a-seccion', aSeccion]];
  const tipo = ITEM_DE_SECCION[seccion];
  if (item) eventos.push(abrirCosa(item.tipo, item.valor));
  else if (tipo) eventos.push(['qv:nav-cerrar-item', { tipo }]);
  return eventos;
}

/** For events whose name is only known when they are sent. */
export function despachar(evento: string, detail: unknown): void {
  window.dispatchEvent(new CustomEvent(evento, { detail }));
}
