import { traducir } from '../../i18n';
import type { EstadosDeTablero, Tablero } from '../../records/board';

interface Plantilla {
  clave: string;
  nombre: string;
  descripcion: string;
  tablero: Partial<Omit<Tablero, 'estados'>> & { estados?: Partial<EstadosDeTablero> };
}

/** Boards to begin with. */
export const PLANTILLAS_DE_TABLERO: readonly Plantilla[] = [
  {
    clave: 'urgentes',
    nombre: traducir('Urgentes'),
    descripcion: traducir('Sólo lo urgente, por urgencia, en kanban.'),
    tablero: { vista: 'urgency', layout: 'trello', estados: { urgente: true } },
  },
  {
    clave: 'vencimientos',
    nombre: traducir('Vencimientos'),
    descripcion: traducir('Lo que vence, en lista, sin el backlog ni lo cerrado.'),
    tablero: { vista: 'urgency', layout: 'list', estados: { pendientes: true } },
  },
  {
    clave: 'en-marcha',
    nombre: traducir('En marcha'),
    descripcion: traducir('El kanban por estado, acotado a lo que está en marcha.'),
    tablero: { vista: 'status', layout: 'trello', estados: { wip: true } },
  },
  {
    clave: 'cronograma',
    nombre: traducir('Cronograma'),
    descripcion: traducir('Línea de tiempo por proyecto, abierta por persona adentro.'),
    tablero: { vista: 'grid', layout: 'timeline', subgrupo: 'persona' },
  },
  {
    clave: 'equipo',
    nombre: traducir('Equipo'),
    descripcion: traducir('Una columna por persona, con las que fijes aunque estén vacías.'),
    tablero: { vista: 'people', layout: 'trello', columnas: { fixed: [], autoShow: true } },
  },
];
