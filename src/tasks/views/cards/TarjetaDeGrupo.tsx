import type { CSSProperties } from 'react';
import { MentionChip } from '../../../entities/MentionChip';
import { ICONOS_DE_TIPO } from '../../../entities/types';
import { traducir } from '../../../i18n';
import type { Dimension } from '../../../records/board';
import type { ScreenTask, Urgencia } from '../../../records/task';
import { TIPO_DE_DIMENSION } from '../../../taskPieces/ChipsDeEntidades';
import { URGENCY_CONFIG } from '../../../taskPieces/states';
import { classes } from '../../../ui/classes';
import { esGrupoVacio } from '../../model/vocabulary';
import { useTasksHost } from '../../screen/contexts';
import { BotonDeFavorito } from '../BotonDeFavorito';
import type { GrupoDeVista } from '../entityGroups';
import { avanceDe, inicialesDe, primeras, urgenciasDe } from './summary';
import styles from './TarjetaDeGrupo.module.css';

interface TarjetaDeGrupoProps {
  grupo: GrupoDeVista;
  dimension: Dimension;
  /** Closed tasks of the group that the screen leaves out. */
  ocultas: number;
  subproyectos: number;
  onAbrir: () => void;
}

/** Of the icon, and from where to where the bar goes. */
const COLORES: Record<Dimension, [color: string, from: string, to: string]> = {
  persona: ['var(--blue)', 'var(--blue)', 'var(--purple)'],
  org: ['var(--yellow)', 'var(--yellow)', 'var(--orange)'],
  proyecto: ['var(--green)', 'var(--blue)', 'var(--green)'],
  etiqueta: ['#6b7280', '#6b7280', '#6b7280'],
};

export function TarjetaDeGrupo({
  grupo: { id, name, tasks },
  dimension,
  ocultas,
  subproyectos,
  onAbrir,
}: TarjetaDeGrupoProps) {
  const { abrirEntidad } = useTasksHost();
  const { total, cerradas, pendientes, porciento } = avanceDe(tasks, ocultas);
  const [color, from, to] = COLORES[dimension];
  const Icono = ICONOS_DE_TIPO[TIPO_DE_DIMENSION[dimension]];
  const isNone = esGrupoVacio(id);
  const isShort = dimension === 'etiqueta';
  const ofAll = dimension === 'persona' || dimension === 'org';
  const about = primeras(tasks, dimension === 'proyecto' ? 'org' : 'proyecto', ofAll ? 4 : 3);
  return (
    <article
      className={styles.card}
      data-ninguna={isNone || undefined}
      style={{ '--group': color, '--from': from, '--to': to } as CSSProperties}
    >
      <header>
        <Icono size={15} aria-hidden="true" />
        <button type="button" className={styles.name} onClick={onAbrir}>
          {name}
        </button>
        {dimension === 'persona' && !isNone && (
          <span className={styles.over}>
            <BotonDeFavorito id={id} />
          </span>
        )}
        <b className={styles.total}>{ofAll ? total : tasks.length}</b>
      </header>
      {!isShort && (about.visibles.length > 0 || subproyectos > 0) && (
        <p className={styles.about}>
          {about.visibles.map((entity) => entity.name).join(', ')}
          {subproyectos > 0 && (
            <span className={styles.children}>
              {subproyectos}
              {traducir(' sub-proy.')}
            </span>
          )}
        </p>
      )}
      <p className={styles.progress} data-hecho={porciento === 100 || undefined}>
        {isShort
          ? `${cerradas}/${total}${traducir(' completadas')}`
          : `${pendientes}${traducir(' pendientes')}`}
        <span className={styles.percent}>{porciento}%</span>
      </p>
      <div className={styles.bar} data-hecho={porciento === 100 || undefined}>
        <i style={{ width: `${porciento}%` }} />
      </div>
      {!isShort && (
        <>
          <Urgencias tasks={tasks} />
          {dimension === 'persona' ? (
            <Organizaciones tasks={tasks} />
          ) : (
            <Personas tasks={tasks} most={dimension === 'org' ? 3 : 4} />
          )}
          <footer>
            {tasks.length} {tasks.length === 1 ? traducir('tarea') : traducir('tareas')}{' '}
            {traducir('· ver detalle →')}
            {!isNone && (
              <button
                type="button"
                className={classes(styles.over, styles.atlas)}
                title={traducir('Ver en Atlas')}
                onClick={() => abrirEntidad(name)}
              >
                {traducir('Atlas')}
              </button>
            )}
          </footer>
        </>
      )}
    </article>
  );
}

/** What is late already has no part in it. */
const COLOR_DE_URGENCIA: Partial<Record<Urgencia, string>> = {
  hoy: 'var(--red)',
  manana: 'var(--orange)',
  esta_semana: 'var(--yellow)',
  proxima_semana: 'var(--blue)',
  sin_fecha: 'var(--text-subtle)',
};

function Urgencias({ tasks }: { tasks: readonly ScreenTask[] }) {
  const counts = urgenciasDe(tasks);
  const shown = URGENCY_CONFIG.filter(({ key }) => COLOR_DE_URGENCIA[key] && counts[key]);
  if (shown.length === 0) return null;
  return (
    <p className={styles.chips}>
      {shown.map(({ key, label, Icono }) => (
        <span
          key={key}
          className={styles.chip}
          title={label}
          style={{ '--group': COLOR_DE_URGENCIA[key] } as CSSProperties}
        >
          <Icono size={11} aria-label={label} /> {counts[key]}
        </span>
      ))}
    </p>
  );
}

function Organizaciones({ tasks }: { tasks: readonly ScreenTask[] }) {
  const { visibles } = primeras(tasks, 'org', 3);
  if (visibles.length === 0) return null;
  return (
    <div className={classes(styles.related, styles.over)}>
      {visibles.map(({ id, name }) => (
        <MentionChip key={id} tipo="organization" nombre={name} id={id} />
      ))}
    </div>
  );
}

const COLORES_DE_PERSONA = ['#1C82FF', '#10b981', '#f59e0b', '#9951FF', '#ef4444', '#25AFFF'];

function Personas({ tasks, most }: { tasks: readonly ScreenTask[]; most: number }) {
  const { visibles, resto } = primeras(tasks, 'persona', most);
  if (visibles.length === 0) return null;
  const unnamed = visibles.length + resto - 2;
  return (
    <div className={styles.related}>
      {visibles.map(({ id, name }, index) => (
        <span
          key={id}
          aria-hidden="true"
          className={styles.person}
          style={{ backgroundColor: COLORES_DE_PERSONA[index % COLORES_DE_PERSONA.length] }}
        >
          {inicialesDe(name)}
        </span>
      ))}
      <small>
        {visibles
          .slice(0, 2)
          .map(({ name }) => name)
          .join(', ')}
        {unnamed > 0 && ` +${unnamed}`}
      </small>
    </div>
  );
}
