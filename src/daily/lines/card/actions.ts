import {
  Bell,
  CircleCheck,
  Locate,
  Pin,
  Replace,
  SquareArrowOutUpRight,
  SquareCheckBig,
  Type,
} from 'lucide-react';
import { traducir } from '../../../i18n';
import type { LineClass } from '../../../records/lineMarkers';
import type { LineState } from '../../../records/lines/types';
import {
  accionesDeProvisoria,
  accionesDeTarea,
  etiquetaDeEstado,
  type ManejadoresDeTarea,
} from '../../../taskPieces/menu/actions';
import { opcionesDeHora } from '../../../taskPieces/menu/reminderTimes';
import type { AccionDeMenu, AvisoDeMenu } from '../../../ui/kit';

/** A marked line, as its card shows it. */
export interface LineMark {
  cls: LineClass;
  num: number;
  estado: string | null;
  /** What became of it, where that is known. */
  ref: LineState | null;
  /** Of a reminder, its day and time as they were written. */
  cuando: string | null;
  /** Why it is ambiguous or presses. */
  motivo: string | null;
}

export type ManejadoresDeMarca = Pick<
  ManejadoresDeTarea,
  'hecha' | 'descartar' | 'fecha' | 'posponer' | 'editar' | 'verEnTareas'
> & {
  posponerAviso?: (instante: Date) => unknown;
  convertir?: (cls: LineClass | null, instante?: Date) => unknown;
  irAlRenglon?: () => unknown;
};

type Acciones = (AccionDeMenu | null)[];

const LABELS: Record<LineClass, string> = {
  T: traducir('Tarea'),
  R: traducir('Recordatorio'),
  D: traducir('Decisión'),
  M: traducir('Ya hecho'),
};

export const esTarea = (ref: LineState | null): boolean =>
  ref !== null && ref.taskId !== null && !ref.dismissed;

export const esProvisoriaLinea = (ref: LineState | null): boolean =>
  ref !== null && ref.taskId === null && ref.segmentId !== null && !ref.dismissed;

export function avisoDeMarca(mark: LineMark): AvisoDeMenu {
  const { cls, num, motivo } = mark;
  const texto = [`${cls}${num}`, LABELS[cls], estadoEnPalabras(mark), motivo];
  return {
    texto: texto.filter(Boolean).join(' · '),
    title: motivo || traducir('Pasá el mouse por la marquita para actuar sobre el renglón'),
  };
}

function estadoEnPalabras({ cls, estado, ref, cuando }: LineMark): string {
  const hecha = estado === 'hecha';
  const cancelada = estado === 'cancelada';
  if (cls === 'M') return traducir('Algo que ya pasó');
  if (cls === 'D') return traducir('Algo que se decidió');
  if (cls === 'R') {
    if (cancelada) return traducir('Cancelado');
    if (hecha) return traducir('Hecho');
    if (estado === 'sonado') return [traducir('Ya sonó'), cuando].filter(Boolean).join(' · ');
    return cuando
      ? traducir('Te va a avisar · {{cuando}}', { cuando })
      : traducir('Te va a avisar');
  }
  if (esTarea(ref)) return etiquetaDeEstado({ hecha, cancelada });
  if (esProvisoriaLinea(ref)) {
    return hecha ? traducir('Provisoria hecha') : traducir('Provisoria: es tarea al cerrar el día');
  }
  return cancelada ? traducir('Descartada') : traducir('Todavía no llegó a Tareas');
}

/** What can be done with a marked line. What the caller can't do isn't offered. */
export function accionesDeMarca(
  mark: LineMark,
  on: ManejadoresDeMarca,
  now = new Date(),
): Acciones {
  const { cls, estado, ref } = mark;
  const hecha = estado === 'hecha';
  const cancelada = estado === 'cancelada';
  const { posponerAviso, irAlRenglon } = on;

  const actions: Acciones = [];
  if ((cls === 'T' || cls === 'R') && esTarea(ref)) {
    const { descartar, fecha, posponer, ...both } = on;
    const ofTask = cls === 'T' ? { descartar, fecha, posponer } : {};
    actions.push(
      ...accionesDeTarea({
        estado: { hecha, cancelada },
        on: { hecha: both.hecha, editar: both.editar, verEnTareas: both.verEnTareas, ...ofTask },
      }),
    );
  } else if (cls === 'T' && esProvisoriaLinea(ref)) {
    const { hecha: tick, descartar } = on;
    actions.push(
      ...accionesDeProvisoria({
        hecha,
        on: {
          ...(tick && { hecha: () => tick(!hecha) }),
          ...(descartar && { descartar: () => descartar(true) }),
        },
      }),
    );
    if (on.verEnTareas) {
      putBefore(actions, 'borrar', {
        key: 'ver',
        label: traducir('Ver en Tareas'),
        grupo: 'abrir',
        Icono: SquareArrowOutUpRight,
        onClick: () => void on.verEnTareas?.(),
      });
    }
  }
  if (cls === 'R' && posponerAviso && !hecha && !cancelada) {
    putBefore(actions, 'abrir', {
      key: 'posponerAviso',
      label: traducir('Posponer'),
      grupo: 'estado',
      Icono: Bell,
      submenu: opcionesDeHora(now, { posponer: true }, posponerAviso),
    });
  }
  if (irAlRenglon) {
    putBefore(actions, 'borrar', {
      key: 'renglon',
      label: traducir('Ir al renglón'),
      grupo: 'abrir',
      Icono: Locate,
      onClick: () => void irAlRenglon(),
    });
  }
  if (on.convertir) {
    putBefore(actions, 'borrar', submenuConvertir(cls, on.convertir, now, esTarea(ref)));
  }
  return actions.filter((action) => action !== null);
}

function putBefore(actions: Acciones, group: string, action: AccionDeMenu) {
  const at = actions.findIndex((each) => each?.grupo === group);
  actions.splice(at < 0 ? actions.length : at, 0, action);
}

/** Says what else the line is, and what that does to the task that was made of it. */
function submenuConvertir(
  cls: LineClass,
  convertir: (cls: LineClass | null, instante?: Date) => unknown,
  now: Date,
  hasTask: boolean,
): AccionDeMenu {
  const closes = cls === 'T' && hasTask;
  const discarded = closes ? { title: traducir('La tarea queda descartada') } : {};
  const done = closes ? { title: traducir('La tarea queda hecha') } : {};
  const to = (target: LineClass, look: Omit<AccionDeMenu, 'label'>) =>
    target !== cls && {
      label: LABELS[target],
      grupo: 'clase',
      key: `a${target}`,
      ...(!look.submenu && { onClick: () => void convertir(target) }),
      ...look,
    };
  return {
    key: 'convertir',
    label: traducir('Convertir en…'),
    grupo: 'convertir',
    Icono: Replace,
    submenu: [
      to('T', { Icono: SquareCheckBig }),
      to('R', {
        Icono: Bell,
        submenu: opcionesDeHora(now, {}, (instante) => convertir('R', instante)),
        ...discarded,
      }),
      to('M', { Icono: CircleCheck, ...done }),
      to('D', { Icono: Pin, ...discarded }),
      {
        key: 'aNada',
        label: traducir('Texto común'),
        grupo: 'nada',
        Icono: Type,
        title: traducir('Saca la marca: el renglón queda como texto suelto'),
        ...discarded,
        onClick: () => void convertir(null),
      },
    ],
  };
}
