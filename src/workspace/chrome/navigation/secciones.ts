import {
  AudioLines,
  Bookmark,
  BookOpenText,
  Brain,
  CalendarDays,
  FileText,
  Folder,
  House,
  Library,
  type LucideIcon,
  Newspaper,
  NotebookPen,
  Shapes,
  SquareCheckBig,
  UserRound,
  Waypoints,
} from 'lucide-react';
import type { Flags } from '../../../backend/flags';
import { traducir } from '../../../i18n';
import type { PedidoDeAtlas, Seccion, SubDeStatus, VistaDeAtlas } from '../../types';

/** Where an entry of the navigation leads. */
export interface Destino {
  tab: Seccion;
  pulseSubtab?: SubDeStatus;
  atlas?: PedidoDeAtlas['que'];
}

/** An entry of the section tabs and of the rail. */
export interface SeccionDeNavegacion {
  id: string;
  label: string;
  Icono: LucideIcon;
  /** The digit of its shortcut. */
  tecla?: string;
  /** What the guided tour points at. */
  tour?: string;
  /** The sections in which the entry counts as active. */
  tabs: readonly Seccion[];
  ir: Destino;
  hijos?: readonly SeccionDeNavegacion[];
  /** The view of the atlas that a child stands for. */
  vista?: VistaDeAtlas;
  /** A child that can be the current one, but never shows in a menu. */
  oculto?: boolean;
}

/** The table behind the section tabs and the rail: groups, with a divider between them. */
export function seccionesDeNavegacion(
  flags: Partial<Flags> = {},
  veWorkstreams = false,
): SeccionDeNavegacion[][] {
  const recaps = flags.showMemory && flags.showMemoryRecaps !== false;
  const groups = [
    veWorkstreams ? [inicio()] : [],
    recaps ? [daily(), transcriber()] : [daily()],
    flags.showTasks ? [tasks(), calendar()] : [],
    [...(flags.showMemory ? [memoria()] : []), ...(flags.showPulse ? pulse(flags) : [])],
  ];
  return groups.filter((group) => group.length > 0);
}

const inicio = (): SeccionDeNavegacion => ({
  ...simple('workstreams', traducir('Inicio'), House),
  tour: 'workstreams',
});

const daily = (): SeccionDeNavegacion => ({
  ...simple('dailynotes', traducir('Daily'), NotebookPen),
  tecla: '1',
  tour: 'daily',
});

const transcriber = (): SeccionDeNavegacion => ({
  ...simple('transcriber', traducir('Recaps'), AudioLines),
  tecla: '2',
  tour: 'recaps',
});

const tasks = (): SeccionDeNavegacion => ({
  ...simple('tasks', traducir('Tasks'), SquareCheckBig),
  tecla: '3',
  tour: 'tasks',
});

const calendar = (): SeccionDeNavegacion => ({
  ...simple('calendar', traducir('Calendar'), CalendarDays),
  tecla: '4',
  tour: 'calendar',
});

const memoria = (): SeccionDeNavegacion => ({
  id: 'memoria',
  label: traducir('Memoria'),
  Icono: Library,
  tecla: '5',
  tour: 'memory',
  tabs: ['docs', 'canvas', 'clips', 'files'],
  ir: { tab: 'docs' },
  hijos: [
    simple('docs', traducir('Docs'), FileText),
    simple('canvas', 'Canvas', Shapes),
    simple('clips', traducir('Clips'), Bookmark),
    simple('files', 'Files', Folder),
  ],
});

/** The sixth entry: both views of "status" in one menu, or the only one that is switched on. */
function pulse({ showPulseAtlas, showPulseMomentum }: Partial<Flags>): SeccionDeNavegacion[] {
  const hasAtlas = showPulseAtlas !== false;
  const hasMomentum = showPulseMomentum !== false;
  if (hasAtlas && hasMomentum) return [mente()];
  if (hasMomentum) return [{ ...digest(), id: 'pulse', tecla: '6' }];
  if (hasAtlas)
    return [{ ...ofStatus('pulse', traducir('Atlas'), BookOpenText, 'atlas'), tecla: '6' }];
  return [];
}

const mente = (): SeccionDeNavegacion => ({
  id: 'pulse',
  label: traducir('Mente'),
  Icono: Brain,
  tecla: '6',
  tour: 'pulse',
  tabs: ['status'],
  ir: { tab: 'status' },
  hijos: [
    deAtlas('atlas', traducir('Atlas'), BookOpenText, 'atlas', 'lista'),
    deAtlas('vos', traducir('Vos'), UserRound, 'yo', 'yo'),
    { ...deAtlas('grafo', 'Graph', Waypoints, 'grafo', 'grafo'), oculto: true },
    digest(),
  ],
});

const digest = () => ofStatus('digest', traducir('Digest'), Newspaper, 'momentum');

function simple(tab: Seccion, label: string, Icono: LucideIcon): SeccionDeNavegacion {
  return { id: tab, label, Icono, tabs: [tab], ir: { tab } };
}

function ofStatus(
  id: string,
  label: string,
  Icono: LucideIcon,
  pulseSubtab: SubDeStatus,
): SeccionDeNavegacion {
  return { id, label, Icono, tabs: ['status'], ir: { tab: 'status', pulseSubtab } };
}

function deAtlas(
  id: string,
  label: string,
  Icono: LucideIcon,
  vista: VistaDeAtlas,
  atlas: PedidoDeAtlas['que'],
): SeccionDeNavegacion {
  const entry = ofStatus(id, label, Icono, 'atlas');
  return { ...entry, ir: { ...entry.ir, atlas }, vista };
}
