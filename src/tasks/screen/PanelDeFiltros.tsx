import { X } from 'lucide-react';
import { type ReactNode, useId, useMemo } from 'react';
import { traducir } from '../../i18n';
import type { Dimension } from '../../records/board';
import { estaCerrada } from '../../records/task';
import { toggled } from '../../records/toggled';
import { BotonMarca } from '../../taskPieces/editor/piezas';
import { COLOR_BACKLOG, URGENCY_CONFIG } from '../../taskPieces/states';
import { Button, IconButton } from '../../ui/Button';
import { DialogFrame } from '../../ui/DialogFrame';
import { type Filtros, filtrosDeVista, hasActiveFilters } from '../model/filters';
import { esGrupoVacio } from '../model/vocabulary';
import { agruparPorEntidad } from '../views/entityGroups';
import { useTasksBoards, useTasksData, useTaskViewState } from './contexts';
import styles from './PanelDeFiltros.module.css';

const POR_ENTIDAD = [
  { key: 'personas', dimension: 'persona', titulo: traducir('Personas'), color: 'var(--green)' },
  { key: 'organizaciones', dimension: 'org', color: '#f59e0b', titulo: traducir('Organizaciones') },
  { key: 'proyectos', dimension: 'proyecto', titulo: traducir('Proyectos'), color: 'var(--blue)' },
] as const satisfies readonly {
  key: keyof Filtros;
  dimension: Dimension;
  [field: string]: string;
}[];

/** Every filter of the tasks, with how many each lets through. */
export function PanelDeFiltros({ onCerrar }: { onCerrar: () => void }) {
  const titleId = useId();
  const { vista, filtros, filtrar } = useTaskViewState();
  const { limpiarFiltros } = useTasksBoards();
  const { sinFiltrar, visibles } = useTasksData();
  const open = useMemo(() => sinFiltrar.filter((task) => !estaCerrada(task)), [sinFiltrar]);
  const closed = visibles.filter(estaCerrada).length;
  const started = visibles.filter(({ status }) => status === 'wip').length;
  const dated = open.filter(({ due_date }) => due_date).length;
  const { estado, fecha, urgencias } = filtros;
  const isByStatus = vista === 'status';
  return (
    <DialogFrame labelledBy={titleId} className={styles.panel} onClose={onCerrar}>
      <header className={styles.head}>
        <h2 id={titleId}>{traducir('Filtros')}</h2>
        {hasActiveFilters(filtrosDeVista(filtros, vista)) && (
          <Button size="sm" variant="quiet" onClick={limpiarFiltros}>
            {traducir('Limpiar todo')}
          </Button>
        )}
        <IconButton size="sm" label={traducir('Cerrar')} onClick={onCerrar}>
          <X size={16} />
        </IconButton>
      </header>
      <div className={styles.body}>
        <Seccion titulo={traducir('Qué se ve')}>
          <BotonMarca
            label={traducir('Recordatorios')}
            title={traducir('Ver sólo las que te van a avisar a una hora')}
            activa={filtros.recordatorios}
            onCambiar={(recordatorios) => filtrar({ recordatorios })}
          />
          {!isByStatus && (
            <BotonMarca
              label={traducir('Backlog')}
              title={traducir('Mostrar también las del backlog (escondidas por defecto)')}
              color={COLOR_BACKLOG}
              activa={filtros.backlog}
              onCambiar={(backlog) => filtrar({ backlog })}
            />
          )}
        </Seccion>
        {!isByStatus && (
          <Seccion titulo={traducir('Estado')}>
            {(
              [
                ['all', traducir('Todos'), visibles.length],
                ['pending', traducir('Pendientes'), visibles.length - closed - started],
                ['completed', traducir('Hechos'), closed],
              ] as const
            ).map(([key, label, count]) => (
              <BotonMarca
                key={key}
                label={label}
                icono={<Cuenta n={count} />}
                activa={estado === key}
                onCambiar={() => filtrar({ estado: key })}
              />
            ))}
          </Seccion>
        )}
        {POR_ENTIDAD.map(({ key, dimension, titulo, color }) => {
          const groups = agruparPorEntidad(open, dimension).filter(({ id }) => !esGrupoVacio(id));
          if (groups.length === 0) return null;
          return (
            <Seccion key={key} titulo={titulo}>
              {groups.map(({ id, name, tasks }) => (
                <BotonMarca
                  key={id}
                  label={name}
                  icono={<Cuenta n={tasks.length} />}
                  color={color}
                  activa={filtros[key].includes(id)}
                  onCambiar={() => filtrar({ [key]: toggled(filtros[key], id) })}
                />
              ))}
            </Seccion>
          );
        })}
        <Seccion titulo={traducir('Urgencia')}>
          {URGENCY_CONFIG.map(({ key, label, Icono }) => (
            <BotonMarca
              key={key}
              label={label}
              icono={
                <>
                  <Icono size={13} aria-hidden="true" />
                  <Cuenta n={open.filter((task) => (task.urgency ?? 'sin_fecha') === key).length} />
                </>
              }
              activa={urgencias.includes(key)}
              onCambiar={() => filtrar({ urgencias: toggled(urgencias, key) })}
            />
          ))}
        </Seccion>
        <Seccion titulo={traducir('Fecha límite')}>
          {(
            [
              ['with', traducir('Con fecha'), dated],
              ['without', traducir('Sin fecha'), open.length - dated],
            ] as const
          ).map(([key, label, count]) => (
            <BotonMarca
              key={key}
              label={label}
              icono={<Cuenta n={count} />}
              color="var(--orange)"
              activa={fecha === key}
              onCambiar={(on) => filtrar({ fecha: on ? key : null })}
            />
          ))}
        </Seccion>
      </div>
    </DialogFrame>
  );
}

const Cuenta = ({ n }: { n: number }) => <small className={styles.count}>({n})</small>;

const Seccion = ({ titulo, children }: { titulo: string; children: ReactNode }) => (
  <section className={styles.section}>
    <h3>{titulo}</h3>
    <div>{children}</div>
  </section>
);
