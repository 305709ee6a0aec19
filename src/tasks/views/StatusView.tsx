import { useMemo, useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { traducir } from '../../i18n';
import { type EstadoDeTarea, estadoDeTarea, type ScreenTask } from '../../records/task';
import { relacionadas } from '../../records/taskRelations';
import { STATUS_CONFIG } from '../../taskPieces/states';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import { useTaskActions, useTasksData, useTaskViewState } from '../screen/contexts';
import {
  aplicarTopeDeCierre,
  CORTES_DE_CERRADAS,
  type ColumnaCerrada,
  guardarTopeDeCierre,
  leerTopeDeCierre,
} from './closedCut';
import type { ColumnaDeVista } from './columns';
import { GruposDeTareas } from './GruposDeTareas';

/** By how far tasks are. To take one elsewhere is to start, close or reopen it. */
export function StatusView() {
  const { recorte, columnasDeEstado: shown } = useTaskViewState();
  const { cambiarEstado } = useTaskActions();
  const tasks = useRecortadas();
  const topes = useTopesDeCierre();

  const columnas = useMemo(() => {
    const isHidden: Partial<Record<EstadoDeTarea, boolean>> = {
      backlog: !shown.backlog,
      done: !shown.hechas,
      cancelled: !shown.canceladas,
    };
    return STATUS_CONFIG.filter(({ key }) => !isHidden[key]).map((config): ColumnaDeVista => {
      const { key, label, Icono, color } = config;
      const own = tasks.filter((task) => estadoDeTarea(task) === key);
      const group = { id: key, label, Icono, color };
      if (key !== 'done' && key !== 'cancelled') {
        const nacimiento = { vista: 'status' as const, id: key, nombre: label, recorte };
        return { ...group, tasks: ordenarColumnaDeEstado(own), nacimiento };
      }
      return {
        ...group,
        tasks: aplicarTopeDeCierre(own, topes[key]),
        nacimiento: null,
        extra: <SelectorDeTope columna={key} valor={topes[key]} />,
      };
    });
  }, [tasks, recorte, shown, topes]);

  return (
    <GruposDeTareas
      columnas={columnas}
      plegables
      onSoltar={(task, _, a) => cambiarEstado(task, a as EstadoDeTarea)}
      textoDeNueva={({ label }) => traducir('Nueva tarea en {{n}}…', { n: label })}
    />
  );
}

/** The tasks about the one entity to which the view is narrowed, where this workspace knows it. */
function useRecortadas(): readonly ScreenTask[] {
  const { visibles: tasks, entidades, fueCreadaAqui } = useTasksData();
  const { recorte } = useTaskViewState();
  return useMemo(() => {
    if (!recorte || !entidades.some(({ id }) => String(id) === recorte.id)) return tasks;
    return tasks.filter(
      (task) =>
        relacionadas(task, recorte.dim).some(({ id }) => String(id) === recorte.id) ||
        fueCreadaAqui(task.id),
    );
  }, [tasks, entidades, recorte, fueCreadaAqui]);
}

/** What waits longest comes first; work in progress by when it began. */
function ordenarColumnaDeEstado(tasks: ScreenTask[]): ScreenTask[] {
  const time = ({ status, wip_since, created_at }: ScreenTask) =>
    Date.parse((status === 'wip' && wip_since) || created_at || '') || Number.MAX_VALUE;
  return tasks.sort((a, b) => time(a) - time(b));
}

function useTopesDeCierre(): Record<ColumnaCerrada, string> {
  const [topes, setTopes] = useState(leerTopes);
  useWindowEvents({ 'qv:cierre-tope': () => setTopes(leerTopes()) });
  return topes;
}

const leerTopes = () => ({
  done: leerTopeDeCierre('done'),
  cancelled: leerTopeDeCierre('cancelled'),
});

function SelectorDeTope({ columna, valor }: { columna: ColumnaCerrada; valor: string }) {
  const { theme } = useTheme();
  return (
    <SelectorDeOpciones
      theme={theme}
      opciones={CORTES_DE_CERRADAS}
      valor={valor}
      title={traducir('Hasta dónde mira esta columna')}
      umbral={99}
      ancho="auto"
      anchoMenu={186}
      alto={18}
      estilo={LOOK}
      onChange={(id) => guardarTopeDeCierre(columna, id)}
    />
  );
}

const LOOK = {
  padding: '0 4px',
  border: 0,
  background: 'none',
  color: 'var(--text-subtle)',
  fontSize: 'var(--type-xs)',
  fontWeight: 500,
} as const;
