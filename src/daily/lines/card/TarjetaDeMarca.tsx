import { TextSelection } from 'prosemirror-state';
import { useEffect, useRef, useState } from 'react';
import { useWindowEvents } from '../../../backend/useWindowEvents';
import type { MarcaSenalada } from '../../../backend/windowEvents';
import { idiomaActual, traducir } from '../../../i18n';
import { cuandoDice, leerRecordatorios } from '../../../records/lines/reminders';
import { MenuDeOpciones, mostrarError } from '../../../ui/kit';
import { useDailyScreen } from '../../screen/context';
import { useLineas } from '../context';
import { estadoDeRenglon, tareaDelRenglon } from '../lineStates';
import { abrirEnTareas, NO_SE_PUDO, useTareaDeRenglon } from '../useTareaDeRenglon';
import {
  accionesDeMarca,
  avisoDeMarca,
  esProvisoriaLinea,
  esTarea,
  type LineMark,
  type ManejadoresDeMarca,
} from './actions';
import { buscarRenglon, reescribirMarca } from './line';

const OPENS_AFTER = 350;

type Abierta = MarcaSenalada & { fecha: string; ancla: DOMRect };

/** Says what the pointed mark of a line is, and acts on the line. There is one for all days. */
export function TarjetaDeMarca() {
  const { store } = useDailyScreen();
  const [open, setOpen] = useState<Abierta | null>(null);
  const pending = useRef<{ el: Element; timer: ReturnType<typeof setTimeout> }>(undefined);
  const forget = () => clearTimeout(pending.current?.timer);
  useEffect(() => () => clearTimeout(pending.current?.timer), []);

  function show(marca: MarcaSenalada) {
    const { el } = marca;
    if (!el.isConnected) return;
    const day = store.getView().days.find(({ element }) => element?.contains(el));
    const fecha = marca.fecha ?? day?.date;
    if (fecha) setOpen({ ...marca, fecha, ancla: el.getBoundingClientRect() });
  }
  useWindowEvents({
    'qv:marca-pasar': (marca) => {
      forget();
      if (marca.inmediato) return show(marca);
      const timer = setTimeout(() => show(marca), OPENS_AFTER);
      pending.current = { el: marca.el, timer };
    },
    'qv:marca-salir': ({ el }) => {
      if (pending.current?.el === el) forget();
    },
  });

  if (!open) return null;
  const { fecha, cls, num } = open;
  return <Tarjeta key={`${fecha}-${cls}-${num}`} marca={open} onCerrar={() => setOpen(null)} />;
}

function Tarjeta({ marca, onCerrar }: { marca: Abierta; onCerrar: () => void }) {
  const { estadosDe } = useLineas();
  const { store, isReadOnly } = useDailyScreen();
  const tarea = useTareaDeRenglon();
  const { cls, num, texto, fecha, ancla, motivo = null } = marca;

  const ref = estadoDeRenglon(estadosDe(fecha), texto);
  const estado = ref?.estado ?? marca.estadoDeLinea ?? (ref ? null : marca.estado) ?? null;
  const view = marca.view ?? store.day(fecha)?.editor?.prosemirrorView;
  const position = () => placeOf(marca) ?? buscarRenglon(view, texto, cls);
  const at = cls === 'R' ? position() : null;
  const line = at === null || !view ? '' : view.state.doc.resolve(at).parent.textContent;
  const [reminder] = leerRecordatorios(line);
  const mark: LineMark = {
    cls,
    num,
    estado,
    ref,
    motivo,
    cuando: reminder ? cuandoDice(reminder) : null,
  };

  /** One sentence for the person, the reason for the console. */
  const orSay = (sentence: string, work: Promise<unknown>) =>
    work.catch((error) => {
      console.error('[TarjetaDeMarca]', error);
      mostrarError(sentence);
    });

  function rewrite(to: LineMark['cls'] | null, instante?: Date): boolean {
    const isDone = reescribirMarca(view, position(), to, {
      instante,
      noteDate: fecha,
      wholeDay: idiomaActual() === 'en',
    });
    if (!isDone) mostrarError(traducir('No encontré el renglón en la nota.'));
    return isDone;
  }

  function convertir(to: LineMark['cls'] | null, instante?: Date) {
    if (!rewrite(to, instante) || cls !== 'T' || !ref?.taskId || !esTarea(ref) || estado) return;
    const closed = tarea.cambiarEstado(ref.taskId, to === 'M' ? 'completed' : 'cancelled');
    void orSay(traducir('Se cambió el renglón, pero no se pudo cerrar la tarea.'), closed);
  }

  function irAlRenglon() {
    const found = position();
    if (!view || found === null) return;
    const { node } = view.domAtPos(found);
    const element = node instanceof Element ? node : node.parentElement;
    element?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    if (!view.editable) return;
    const caret = TextSelection.near(view.state.doc.resolve(found));
    view.dispatch(view.state.tr.setSelection(caret));
    view.focus();
  }

  const on: ManejadoresDeMarca = {};
  const { taskId = null, segmentId = null } = (isReadOnly ? null : ref) ?? {};
  const listed = tareaDelRenglon(estadosDe(fecha), texto);
  if (listed !== null) on.verEnTareas = () => abrirEnTareas(listed);
  if (taskId !== null && esTarea(ref)) {
    on.hecha = (isOn) =>
      orSay(NO_SE_PUDO.tarea, tarea.cambiarEstado(taskId, isOn ? 'completed' : 'pending'));
    on.descartar = (isOn) =>
      orSay(NO_SE_PUDO.tarea, tarea.cambiarEstado(taskId, isOn ? 'cancelled' : 'pending'));
    on.fecha = (date) => orSay(NO_SE_PUDO.fecha, tarea.cambiarFecha(taskId, date));
    on.posponer = (days) => orSay(NO_SE_PUDO.fecha, tarea.posponer(taskId, days));
    on.editar = () => abrirEnTareas(taskId, { editar: true });
  } else if (segmentId !== null && esProvisoriaLinea(ref)) {
    on.hecha = (isOn) =>
      orSay(NO_SE_PUDO.marcar, tarea.resolver(fecha, segmentId, isOn ? 'done' : 'undone'));
    on.descartar = () => orSay(NO_SE_PUDO.descartar, tarea.resolver(fecha, segmentId, 'dismiss'));
  }
  if (view?.editable) {
    on.posponerAviso = (instante) => rewrite('R', instante);
    on.convertir = convertir;
  }
  if (!marca.view && view) on.irAlRenglon = irAlRenglon;

  return (
    <MenuDeOpciones
      modoHover
      forma="lista"
      etiqueta={traducir('Acciones del renglón')}
      ancla={ancla}
      aviso={avisoDeMarca(mark)}
      acciones={accionesDeMarca(mark, on)}
      onCerrar={onCerrar}
    />
  );
}

/** Its pill may have been drawn anew since. */
function placeOf({ getPos }: MarcaSenalada): number | null {
  try {
    return getPos?.() ?? null;
  } catch {
    return null;
  }
}
