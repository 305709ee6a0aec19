import { ChevronDown, CircleDot, Flame, History } from 'lucide-react';
import { useRef, useState } from 'react';
import { useFlags } from '../../backend/flags';
import { traducir } from '../../i18n';
import { LAYOUTS_POR_VISTA } from '../../records/board';
import { Button, IconButton } from '../../ui/Button';
import { CreateMenuButton } from '../../ui/CreateMenuButton';
import { MenuDeOpciones } from '../../ui/kit';
import { CHIPS_DE_ESTADO, LAYOUTS, VISTAS_DE_TAREAS, vistaDe } from '../model/vocabulary';
import styles from './BarraDeTareas.module.css';
import { Buscador } from './Buscador';
import { useTaskOverlays, useTasksData, useTaskViewState } from './contexts';
import type { EstadosExtra } from './preferences';
import { useHeaderCompacto } from './useHeaderCompacto';

/** How the tasks are shown, which of them, and the way to a new one. */
export function BarraDeTareas() {
  const { nuevaTarea, abrirHistorial } = useTaskOverlays();
  const { showTasksWorkingLog } = useFlags();
  const { sincronizando } = useTasksData();
  const bar = useRef<HTMLElement>(null);
  const isCompact = useHeaderCompacto(bar);
  return (
    <header ref={bar} className={styles.bar} data-compacta={isCompact || undefined}>
      <ElegirVista />
      {sincronizando && <i className={styles.syncing} title={traducir('Sincronizando…')} />}
      <div className={styles.rest} />
      <ElegirLayout />
      <i className={styles.divider} />
      <FiltrosRapidos />
      <i className={styles.divider} />
      <Extras />
      <i className={styles.divider} />
      <Buscador />
      {showTasksWorkingLog && (
        <IconButton
          size="sm"
          label={traducir('Historial de tareas')}
          onClick={() => abrirHistorial()}
        >
          <History size={14} />
        </IconButton>
      )}
      <CreateMenuButton
        title={traducir('Nueva tarea')}
        label={traducir('Nueva tarea')}
        compact={isCompact}
        onClick={() => nuevaTarea()}
      />
    </header>
  );
}

function ElegirVista() {
  const { vista, elegirVista } = useTaskViewState();
  const [ancla, setAncla] = useState<DOMRect | null>(null);
  const { label, Icono, color } = vistaDe(vista);
  return (
    <>
      <Button
        size="sm"
        aria-haspopup="menu"
        aria-expanded={ancla !== null}
        title={traducir('Cómo se organizan las tareas')}
        icon={<Icono size={14} color={color} />}
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        {label}
        <ChevronDown size={12} aria-hidden="true" />
      </Button>
      <MenuDeOpciones
        forma="lista"
        ancla={ancla}
        etiqueta={traducir('Cómo se organizan las tareas')}
        acciones={VISTAS_DE_TAREAS.map(({ key, grupo, ...entry }) => ({
          ...{ key, grupo, label: entry.label, Icono: entry.Icono, activo: key === vista },
          onClick: () => elegirVista(key),
        }))}
        onCerrar={() => setAncla(null)}
      />
    </>
  );
}

function ElegirLayout() {
  const { vista, layout, elegirLayout } = useTaskViewState();
  return (
    <div className={styles.layouts}>
      {LAYOUTS_POR_VISTA[vista].map((key) => {
        // There is no timeline yet.
        if (key === 'timeline') return null;
        const { label, Icono } = LAYOUTS[key];
        return (
          <IconButton
            key={key}
            size="sm"
            label={label}
            aria-pressed={key === layout}
            onClick={() => elegirLayout(key)}
          >
            <Icono size={14} />
          </IconButton>
        );
      })}
    </div>
  );
}

function FiltrosRapidos() {
  const { filtros, filtrar } = useTaskViewState();
  const { wip, urgente } = filtros;
  const all = traducir('Ver todas de nuevo');
  const urgentTitle = wip
    ? traducir('Filtrar urgentes (se suman a las WIP)')
    : urgente
      ? all
      : traducir('Filtrar solo urgentes');
  return (
    <>
      <IconButton
        size="sm"
        label={wip ? all : traducir('Filtrar solo WIP')}
        aria-pressed={wip}
        style={wip ? { color: 'var(--yellow)' } : undefined}
        onClick={() => filtrar({ wip: !wip })}
      >
        <CircleDot size={14} />
      </IconButton>
      <IconButton
        size="sm"
        label={urgentTitle}
        aria-pressed={urgente}
        style={urgente ? { color: 'var(--red)' } : undefined}
        onClick={() => filtrar({ urgente: !urgente })}
      >
        <Flame size={14} />
      </IconButton>
    </>
  );
}

const TITULOS: Record<
  keyof EstadosExtra,
  Record<'columna' | 'lista', [on: string, off: string]>
> = {
  backlog: {
    columna: [traducir('Esconder la columna Backlog'), traducir('Mostrar la columna Backlog')],
    lista: [traducir('Esconder el backlog de nuevo'), traducir('Mostrar también el backlog')],
  },
  hechas: {
    columna: [traducir('Esconder la columna Hecha'), traducir('Mostrar la columna Hecha')],
    lista: [traducir('Esconder las hechas de nuevo'), traducir('Mostrar también las hechas')],
  },
  canceladas: {
    columna: [traducir('Esconder la columna Cancelada'), traducir('Mostrar la columna Cancelada')],
    lista: [
      traducir('Esconder las canceladas de nuevo'),
      traducir('Mostrar también las canceladas'),
    ],
  },
};

/** What lists leave out otherwise; in the status view, its columns. */
function Extras() {
  const { vista, filtros, columnasDeEstado, alternarExtra } = useTaskViewState();
  const isByStatus = vista === 'status';
  const shown = isByStatus ? columnasDeEstado : filtros;
  return CHIPS_DE_ESTADO.map(({ key, Icono, color, grupo }) => {
    if (grupo !== 'sumar') return null;
    const estado = key as keyof EstadosExtra;
    const isOn = shown[estado];
    const [on, off] = TITULOS[estado][isByStatus ? 'columna' : 'lista'];
    return (
      <IconButton
        key={key}
        size="sm"
        label={isOn ? on : off}
        aria-pressed={isOn}
        style={isOn ? { color } : undefined}
        onClick={() => alternarExtra(estado)}
      >
        <Icono size={14} />
      </IconButton>
    );
  });
}
