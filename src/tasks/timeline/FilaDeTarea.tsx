import { type MouseEvent, memo } from 'react';
import { RowName } from '../../ui/rowName';
import { useTaskOverlays } from '../screen/contexts';
import { CarrilDeTarea } from './CarrilDeTarea';
import type { FilaDeTareaProps } from './lines';
import styles from './lines.module.css';
import { colorDeEstado, conColor, estadoEnTimeline } from './look';
import { NombreDeTarea } from './NombreDeTarea';
import { marcaDeLugar } from './places';

/** A task: its name, and on its lane when it is. */
export const FilaDeTarea = memo(function FilaDeTarea(props: FilaDeTareaProps) {
  const { y, item, colId, grupoId, honda, arrastre } = props;
  const { abrirMenu } = useTaskOverlays();
  const { task } = item;
  const estado = estadoEnTimeline(task);
  const onContextMenu = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    abrirMenu(task, { x: event.clientX, y: event.clientY });
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the same menu opens from the bar and the title.
    <div
      className={styles.line}
      style={conColor(colorDeEstado(estado), { top: y })}
      data-task-id={task.id}
      data-estado={estado}
      data-honda={honda ? '2' : ''}
      data-arrastrada={arrastre?.eje ?? undefined}
      onContextMenu={onContextMenu}
      {...marcaDeLugar('tarea', { colId, grupoId })}
    >
      <RowName value={task.title}>
        <NombreDeTarea {...props} estado={estado} />
      </RowName>
      <CarrilDeTarea {...props} estado={estado} />
    </div>
  );
});
