import type { MouseEvent } from 'react';
import { traducir } from '../i18n';
import type { EstadoExterno, ScreenTask } from '../records/task';
import { colorDeEstado } from './outside/colorDeEstado';
import styles from './outsideStatus.module.css';
import { nombreDeHerramienta } from './tools';

type ConRelaciones = Pick<Partial<ScreenTask>, 'related_entities'>;

export const tieneEstadoExterno = (
  task: ConRelaciones,
): task is { related_entities: { estado_externo: EstadoExterno } } =>
  Boolean(task.related_entities?.estado_externo?.nombre);

/** Where a task lives in ClickUp or Jira: its list, or the key of its issue. */
export function rutaExterna({ related_entities }: ConRelaciones): string | null {
  const { clickup_list, jira_issue } = related_entities ?? {};
  if (clickup_list) return [clickup_list.space_name, clickup_list.name].filter(Boolean).join(' / ');
  return jira_issue?.key ?? null;
}

/** Deleting a task here leaves its counterpart alone. */
export function loQueQuedaAfuera({ related_entities }: ConRelaciones): string | null {
  const herramienta = related_entities?.estado_externo?.herramienta;
  if (!herramienta) return null;
  return traducir('En {{nombre}} queda como está.', { nombre: nombreDeHerramienta(herramienta) });
}

interface ChipDeEstadoExternoProps {
  task: ConRelaciones;
  maxWidth?: number;
  /** Opens the choice of another one. */
  onClick?: (event: MouseEvent<HTMLButtonElement>) => void;
}

/** The status that a task has in its outside tool. */
export function ChipDeEstadoExterno({ task, maxWidth = 140, onClick }: ChipDeEstadoExternoProps) {
  if (!tieneEstadoExterno(task)) return null;
  const { estado_externo: estado } = task.related_entities;
  const title = traducir('Estado en {{nombre}}', {
    nombre: nombreDeHerramienta(estado.herramienta),
  });
  const contents = (
    <>
      <i style={{ backgroundColor: colorDeEstado(estado) }} />
      <span>{estado.nombre}</span>
    </>
  );
  return onClick ? (
    <button
      type="button"
      className={styles.chip}
      style={{ maxWidth }}
      title={title}
      onClick={(event) => {
        event.stopPropagation();
        onClick(event);
      }}
    >
      {contents}
    </button>
  ) : (
    <span className={styles.chip} style={{ maxWidth }} title={title}>
      {contents}
    </span>
  );
}
