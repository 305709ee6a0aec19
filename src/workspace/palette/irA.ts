import type { Flags } from '../../backend/flags';
import { traducir } from '../../i18n';
import { hijosVisibles, tieneMenu } from '../chrome/navigation/entradas';
import { type Destino, seccionesDeNavegacion } from '../chrome/navigation/secciones';
import type { Seccion } from '../types';
import type { IconoDeFila } from './iconos';
import { type SeccionDeIndice, seccion } from './indice';

/** The sections of the screen that the person has, to go to by their names or by that of the entry they are behind. */
export function seccionesDePantalla(flags: Flags, veWorkstreams: boolean): SeccionDeIndice {
  const entradas = seccionesDeNavegacion(flags, veWorkstreams)
    .flat()
    .flatMap((entrada) =>
      tieneMenu(entrada)
        ? hijosVisibles(entrada).map((hijo) => ({ ...hijo, detras: [entrada.label] }))
        : { ...entrada, detras: [] },
    );
  return seccion(
    traducir('Ir a'),
    entradas,
    ({ label, ir, detras }) => [label, ...detras, ...(OTROS_NOMBRES[ir.tab]?.() ?? [])],
    ({ label, ir }) => {
      const target = ir.tab === 'status' ? vistaDeStatus(ir) : ir.tab;
      return { kind: 'nav', id: target, title: label, target, icono: ICONO_DE_SECCION[target] };
    },
  );
}

interface Dialogo {
  target: 'cuenta' | 'ajustes';
  tab: string;
  title: string;
  otros: string[];
}

/** What is set in dialogs over the sections. That of the workspace is for whoever may change it. */
export function ajustes(mayAdminister: boolean): SeccionDeIndice {
  const deCuenta = (tab: string, title: string, ...otros: string[]): Dialogo => {
    return { target: 'cuenta', tab, title, otros };
  };
  const generales = [traducir('Ajustes'), traducir('Preferencias')];
  const dialogos: Dialogo[] = [
    deCuenta('profile', traducir('Configuración de cuenta'), ...generales),
    deCuenta('appearance', traducir('Apariencia e idioma'), traducir('Tema oscuro')),
    deCuenta('notifications', traducir('Notificaciones')),
  ];
  if (mayAdminister) {
    const otros = [traducir('Configuración del workspace'), ...generales];
    dialogos.push({
      target: 'ajustes',
      tab: 'general',
      title: traducir('Editar workspace'),
      otros,
    });
  }
  return seccion(
    traducir('Ajustes'),
    dialogos,
    ({ title, otros }) => [title, ...otros],
    ({ target, tab, title }) => {
      return { kind: 'nav', id: `${target}-${tab}`, title, target, tab, icono: 'ajustes' };
    },
  );
}

function vistaDeStatus({ pulseSubtab, atlas }: Destino) {
  if (pulseSubtab === 'momentum') return 'digest';
  return atlas === 'yo' ? 'vos' : 'atlas';
}

/** Sections carry short names, and people call them by longer ones too. */
const OTROS_NOMBRES: Partial<Record<Seccion, () => string[]>> = {
  dailynotes: () => [traducir('Notas diarias')],
  tasks: () => [traducir('Tareas')],
  calendar: () => [traducir('Calendario')],
  docs: () => [traducir('Documentos')],
  files: () => [traducir('Archivos')],
};

const ICONO_DE_SECCION: Record<
  Exclude<Seccion, 'status'> | ReturnType<typeof vistaDeStatus>,
  IconoDeFila
> = {
  workstreams: 'inicio',
  dailynotes: 'note',
  transcriber: 'recap',
  docs: 'doc',
  tasks: 'task',
  calendar: 'calendar',
  canvas: 'canvas',
  files: 'files',
  clips: 'clip',
  atlas: 'atlas',
  vos: 'person',
  digest: 'digest',
};
