import type { RowId } from '../../backend/events';
import type { WindowEvents } from '../../backend/windowEvents';
import { type EstadoDeNavegacion, ITEM_DE_SECCION, type ItemDeNavegacion } from './state';

type Evento = {
  [Name in keyof WindowEvents]: readonly [Name, WindowEvents[Name]];
}[keyof WindowEvents];

/** The events, in their order, that make the application show a state. */
export function eventosDeNavegacion({ seccion, sub, item }: EstadoDeNavegacion): Evento[] {
  const aSeccion = {
    seccion,
    ...(seccion === 'status' && (sub || !item) && { sub: sub ?? 'atlas' }),
  };
  const eventos: Evento[] = [['qv:ir-a-seccion', aSeccion]];
  const tipo = ITEM_DE_SECCION[seccion];
  if (item) eventos.push(abrirItem(item));
  else if (tipo) eventos.push(['qv:nav-cerrar-item', { tipo }]);
  return eventos;
}

function abrirItem({ tipo, valor }: ItemDeNavegacion): Evento {
  switch (tipo) {
    case 'recap':
      return ['qv:chat-open-recap', { id: idDeUrl(valor) }];
    case 'doc':
      return ['qv:chat-open-document', { id: idDeUrl(valor) }];
    case 'clip':
      return ['qv:open-clip', { id: idDeUrl(valor) }];
    case 'entidad':
      return ['qv:abrir-en-atlas', { nombre: valor }];
    case 'workstream':
      return ['qv:abrir-workstream', { id: valor }];
  }
}

/** Rows have numbers as ids, which an address can only hold as text. */
export const idDeUrl = (valor: string): RowId => Number(valor) || valor;

/** For events whose name is only known when they are sent. */
export function despachar(evento: string, detail: unknown): void {
  window.dispatchEvent(new CustomEvent(evento, { detail }));
}
