import type { PointerEvent } from 'react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import { esSoloLectura, herramientaDeTarea } from '../../records/taskReadOnly';
import { isTaskUrgent } from '../../records/taskUrgency';
import { MarcaDelDiario } from '../../taskPieces/badges/ambiguity';
import { MarcaUrgente } from '../../taskPieces/badges/urgency';
import { ChipDeEstadoExterno } from '../../taskPieces/outsideStatus';
import { classes } from '../../ui/classes';
import { DragHandleIcon } from '../../ui/drag';
import { TituloEditable } from '../rows/TituloEditable';
import { useTaskActions, useTaskOverlays } from '../screen/contexts';
import { BotonesDeTarea } from './BotonesDeTarea';
import { ChipDeEstado } from './ChipDeEstado';
import { ChipDeResponsable } from './ChipDeResponsable';
import { useTimeline } from './context';
import type { FilaDeTareaProps } from './lines';
import styles from './lines.module.css';
import { type EstadoEnTimeline, estaTrabada } from './look';
import { responsableDeTarea } from './rows';

interface NombreDeTareaProps extends FilaDeTareaProps {
  estado: EstadoEnTimeline;
}

export function NombreDeTarea({
  clave,
  item: { task, tramo },
  colId,
  grupoId,
  editando,
  estado,
}: NombreDeTareaProps) {
  const { conResponsable, agarrar, escribirEn } = useTimeline();
  const { abrirMenu, elegirEstadoExterno } = useTaskOverlays();
  const { renombrar } = useTaskActions();
  const isReadOnly = esSoloLectura(task);
  const herramienta = herramientaDeTarea(task);
  const responsable = conResponsable ? responsableDeTarea(task) : null;

  /** From anywhere but its buttons and fields. */
  const onPointerDown = (event: PointerEvent) => {
    const pressed = event.target instanceof Element ? event.target.closest('button, input') : null;
    if (pressed && !pressed.hasAttribute('data-titulo')) return;
    agarrar(event, { task, modo: 'fila', base: tramo, desde: { colId, grupoId } });
  };
  return (
    <div
      className={classes(styles.names, 'qv-con-asa')}
      data-movible={!isReadOnly || undefined}
      onPointerDown={onPointerDown}
    >
      {!isReadOnly && (
        <span className={styles.grip}>
          <DragHandleIcon alPasar />
        </span>
      )}
      <ChipDeEstado task={task} estado={estado} />
      {herramienta && <MarcaDeHerramienta herramienta={herramienta} size={10} />}
      {editando ? (
        <TituloEditable
          editando
          tareaId={task.id}
          titulo={task.title}
          className={classes(styles.title)}
          onEditar={() => escribirEn(null)}
          onGuardar={(title) => void renombrar(task, title)}
        />
      ) : (
        <button
          type="button"
          data-titulo=""
          className={styles.title}
          title={task.title}
          onClick={({ currentTarget }) => {
            if (estaTrabada(task)) abrirMenu(task, currentTarget.getBoundingClientRect());
            else escribirEn(clave);
          }}
        >
          {task.title}
        </button>
      )}
      {!editando && (
        <ChipDeEstadoExterno
          task={task}
          maxWidth={84}
          onClick={
            isReadOnly
              ? undefined
              : ({ currentTarget }) =>
                  elegirEstadoExterno(task, currentTarget.getBoundingClientRect())
          }
        />
      )}
      {responsable && <ChipDeResponsable task={task} responsable={responsable} />}
      {isTaskUrgent(task) && <MarcaUrgente size={11} title={traducir('Urgente')} />}
      <MarcaDelDiario task={task} isReadOnly={isReadOnly} compact />
      {!isReadOnly && <BotonesDeTarea task={task} conResponsable={responsable !== null} />}
    </div>
  );
}
