import { rowIdOf } from '../../backend/events';
import type { WindowEvents } from '../../backend/windowEvents';
import type { Seccion } from '../types';

export type Evento = {
  [Name in keyof WindowEvents]: readonly [Name, WindowEvents[Name]];
}[keyof WindowEvents];

interface Cosa {
  seccion: Seccion;
  /** The event that makes the screen open it. */
  abrir(valor: string): Evento;
}

/** All that can be opened by itself, by its key in an address. When an address has several, the first counts. */
const COSAS = {
  recap: {
    seccion: 'transcriber',
    abrir: (id) => ['qv:chat-open-recap', { id: rowIdOf(id) }],
  },
  doc: { seccion: 'docs', abrir: (id) => ['qv:chat-open-document', { id: rowIdOf(id) }] },
  canvas: { seccion: 'canvas', abrir: (id) => ['qv:open-canvas', { canvasId: rowIdOf(id) }] },
  clip: { seccion: 'clips', abrir: (id) => ['qv:open-clip', { id: rowIdOf(id) }] },
  artifact: { seccion: 'docs', abrir: (id) => ['qv:open-artifact', { id }] },
  task: { seccion: 'tasks', abrir: (id) => ['qv:chat-open-task', { id: rowIdOf(id) }] },
  entidad: { seccion: 'status', abrir: (nombre) => ['qv:abrir-en-atlas', { nombre }] },
  workstream: { seccion: 'workstreams', abrir: (id) => ['qv:abrir-workstream', { id }] },
} satisfies Record<string, Cosa>;

export type ClaseDeCosa = keyof typeof COSAS;

export const seccionDeCosa = (clase: ClaseDeCosa): Seccion => COSAS[clase].seccion;

export const abrirCosa = (clase: ClaseDeCosa, valor: string): Evento => COSAS[clase].abrir(valor);

/** The one that a query names, if it names any of these kinds. */
export function cosaDeQuery<Clase extends ClaseDeCosa>(
  get: (clave: string) => string | null,
  clases: readonly Clase[],
): { tipo: Clase; valor: string } | null {
  for (const tipo of clases) {
    const valor = get(tipo);
    if (valor) return { tipo, valor };
  }
  return null;
}
