import { Columns3Cog } from 'lucide-react';
import { type RefObject, useRef, useState } from 'react';
import { useCrearEntidad } from '../../entities/picker/useCrearEntidad';
import { traducir } from '../../i18n';
import { DIMENSION_DE_VISTA, ofreceColumnas } from '../../records/board';
import type { EntityTypeKey } from '../../records/entity';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';
import { IconButton } from '../../ui/Button';
import { bottomNotice } from '../../ui/bottomNotices';
import { useDialogFocus } from '../../ui/dialogFocus';
import { boxOf } from '../../ui/floating';
import { avisar, mostrarError } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { usePosicionFlotante } from '../../ui/posicionFlotante';
import { textoDeError } from '../../ui/textoDeError';
import { ColumnasFijas } from '../boards/ColumnasFijas';
import { entidadesDe } from '../boards/entityOptions';
import { vistaDe } from '../model/vocabulary';
import { useTasksBoards, useTasksData, useTasksHost, useTaskViewState } from '../screen/contexts';
import styles from './BarraDeTareas.module.css';

/** Which entities have a column on a board by entity. */
export function ElegirColumnas() {
  const { isOffered, boton, menu } = useMenuDeColumnas();
  if (!isOffered) return null;
  return (
    <>
      <IconButton
        {...boton}
        size="sm"
        label={traducir('Columnas del tablero')}
        className={styles.named}
      >
        <Columns3Cog size={14} />
        <span className={styles.word}>{traducir('Columnas')}</span>
      </IconButton>
      {menu}
    </>
  );
}

/** The same at hand over the board, however far it is scrolled. */
export function ColumnasFlotantes() {
  const { isOffered, boton, menu } = useMenuDeColumnas();
  if (!isOffered) return null;
  return (
    <Portal>
      <div ref={bottomNotice} className={styles.floating} style={{ zIndex: LAYERS.sectionBar }}>
        <button
          {...boton}
          type="button"
          title={traducir('Columnas del tablero')}
          aria-label={traducir('Columnas del tablero')}
        >
          <Columns3Cog size={18} aria-hidden="true" />
        </button>
      </div>
      {menu}
    </Portal>
  );
}

function useMenuDeColumnas() {
  const { vista, layout } = useTaskViewState();
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  return {
    isOffered: ofreceColumnas({ vista, layout }),
    boton: { ref: button, 'aria-expanded': isOpen, onClick: () => setOpen(!isOpen) },
    menu: isOpen && <MenuDeColumnas button={button} onCerrar={() => setOpen(false)} />,
  };
}

interface MenuProps {
  button: RefObject<HTMLButtonElement | null>;
  onCerrar: () => void;
}

function MenuDeColumnas({ button, onCerrar }: MenuProps) {
  const { entidades } = useTasksData();
  const { vista, columnas, elegirColumnas } = useTaskViewState();
  const { recibido } = useTasksBoards();
  const menu = useRef<HTMLDivElement>(null);
  const [anchor] = useState(() => button.current && boxOf(button.current));
  const [place, style] = usePosicionFlotante(anchor, { alinear: 'derecha' });
  useOverlay({ inside: [menu, button], press: 'pass', onClose: onCerrar });
  useDialogFocus(menu);
  const dimension = DIMENSION_DE_VISTA[vista] ?? 'proyecto';
  const crear = useColumnaNueva(TIPO_DE_DIMENSION[dimension]);
  return (
    <Portal>
      <div
        ref={(box) => {
          menu.current = box;
          place(box);
        }}
        role="dialog"
        aria-label={traducir('Columnas del tablero')}
        tabIndex={-1}
        className={styles.columns}
        style={{ ...style, zIndex: LAYERS.popupMenu }}
      >
        <p>
          {traducir('Columnas')} · {vistaDe(vista).label}
        </p>
        <ColumnasFijas
          enMenu
          entidades={entidadesDe(entidades, dimension)}
          columnas={columnas}
          onCambiar={elegirColumnas}
          onCrear={recibido ? undefined : crear}
        />
      </div>
    </Portal>
  );
}

/** Makes somebody or something, with a column of its own. */
function useColumnaNueva(tipo: EntityTypeKey) {
  const { workspaceId } = useTasksHost();
  const { columnas, fijarColumna } = useTaskViewState();
  const crear = useCrearEntidad(workspaceId);
  return async (nombre: string) => {
    try {
      const { id, canonical_name: n } = await crear(nombre, tipo);
      if (!columnas.fixed.includes(String(id))) fijarColumna(id);
      avisar(traducir('«{{n}}» quedó como columna', { n }));
    } catch (error) {
      const e = textoDeError(
        error,
        traducir('El servidor no responde. Revisá tu conexión y probá de nuevo.'),
      );
      mostrarError(traducir('No se pudo crear: {{e}}', { e }));
    }
  };
}
