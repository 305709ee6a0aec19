/*
 * Draws one row for something filed under an entity: a SectionRow inside a draggable div that also
 * catches right clicks. It keeps no state of its own, so the parent says whether the options are
 * open and renders the menu. The options button and the right click both end in the same onMenu,
 * each handing over an anchor, so the parent needs only one way of opening it.
 */
import type { DragEvent, MouseEvent, ReactNode } from 'react';
import { traducir } from '../../../i18n';
import { BotonOpcionesDeTarea } from '../../../taskPieces/BotonOpcionesDeTarea';
import { type DraggedConcept, DragHandleIcon, setDraggedConcept } from '../../../ui/drag';
import type { Ancla, Icono } from '../../../ui/kit';
import { RowName } from '../../../ui/rowName';
import { SectionRow } from '../../pieces/SectionRow';
import styles from './filed.module.css';

interface FiledRowProps {
  Icono: Icono;
  color: string;
  titulo: string;
  apoyo?: ReactNode;
  /** The day. */
  fecha: string;
  primera: boolean;
  onAbrir: () => void;
  concepto: DraggedConcept;
  /** As what a place marks that it takes this. */
  arrastra: 'recap' | 'archivo';
  /**
   * Title of the options button; left undefined, the button falls back to the general 'Opciones'.
   */
  etiquetaDeOpciones?: string;
  isMenuOpen: boolean;
  onMenu: (ancla: Ancla) => void;
  derecha?: ReactNode;
}

/** Something that is filed under an entity: it opens, can be dragged away, and has its options. */
export function FiledRow(props: FiledRowProps) {
  const { Icono, color, titulo, apoyo, primera, fecha, derecha } = props;
  const { onAbrir, concepto, arrastra, isMenuOpen, onMenu } = props;
  const onDragStart = (event: DragEvent) => {
    setDraggedConcept(event.dataTransfer, concepto);
    // A drop target may then either copy or move. The browser heeds this only while dragstart is
    // being handled, so it can't be set later.
    event.dataTransfer.effectAllowed = 'copyMove';
  };
  const onContextMenu = (event: MouseEvent) => {
    // Without this the browser's own context menu would open as well.
    event.preventDefault();
    // The anchor is the pointer's place in the viewport: a right click at 200, 340 gives { x: 200,
    // y: 340 }.
    onMenu({ x: event.clientX, y: event.clientY });
  };
  return (
    <RowName value={titulo}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the row in it is the button, with its options beside it. */}
      <div
        className={styles.row}
        draggable
        data-arrastra={arrastra}
        onDragStart={onDragStart}
        onContextMenu={onContextMenu}
      >
        <SectionRow
          Icono={Icono}
          color={color}
          titulo={titulo}
          apoyo={apoyo}
          primera={primera}
          title={titulo}
          onClick={onAbrir}
          derecha={
            <span className={styles.end}>
              {derecha}
              <span className={styles.grip}>
                <DragHandleIcon alPasar />
              </span>
              {fecha}
              <span className={styles.options}>
                <BotonOpcionesDeTarea
                  title={props.etiquetaDeOpciones ?? traducir('Opciones')}
                  abierto={isMenuOpen}
                  onAbrir={onMenu}
                />
              </span>
            </span>
          }
        />
      </div>
    </RowName>
  );
}
