import type { Flags } from '../../backend/flags';
import { traducir } from '../../i18n';
import { seccionesDeNavegacion } from '../chrome/navigation/secciones';
import type { Seccion } from '../types';
import type { IconoDeFila } from './iconos';
import { type SeccionDeIndice, seccion } from './indice';

/** The sections of the screen that the person has, to go to by their names. */
export function seccionesDePantalla(flags: Flags, veWorkstreams: boolean): SeccionDeIndice {
  const entradas = seccionesDeNavegacion(flags, veWorkstreams)
    .flat()
    .flatMap((entrada) => entrada.hijos ?? [entrada])
    .filter(({ ir }) => ir.tab !== 'status' || ir.atlas === 'lista');
  return seccion(
    traducir('Ir a'),
    entradas,
    ({ label, ir }) => [label, ...(OTROS_NOMBRES[ir.tab]?.() ?? [])],
    ({ label, ir }) => ({
      kind: 'nav',
      id: ir.tab,
      title: label,
      target: ir.tab === 'status' ? 'atlas' : ir.tab,
      icono: ICONO_DE_SECCION[ir.tab],
    }),
  );
}

/** Sections carry short names, and people call them by longer ones too. */
const OTROS_NOMBRES: Partial<Record<Seccion, () => string[]>> = {
  dailynotes: () => [traducir('Notas diarias')],
  tasks: () => [traducir('Tareas')],
  calendar: () => [traducir('Calendario')],
  docs: () => [traducir('Documentos')],
  files: () => [traducir('Archivos')],
};

const ICONO_DE_SECCION: Record<Seccion, IconoDeFila> = {
  workstreams: 'inicio',
  dailynotes: 'note',
  transcriber: 'recap',
  docs: 'doc',
  tasks: 'task',
  calendar: 'calendar',
  canvas: 'canvas',
  files: 'files',
  clips: 'clip',
  status: 'atlas',
};
