import { type CSSProperties, type MouseEvent, useRef, useState } from 'react';
import { LAYERS } from '../../layers';
import { useOverlay } from '../../overlays';
import { Portal } from '../../Portal';
import { FilaDeMenu } from './FilaDeMenu';
import styles from './MenuDeOpciones.module.css';
import {
  type Ancla,
  type FormaDeMenu,
  type LadoDeMenu,
  type RectDeAncla,
  sinZoom,
} from './placement';
import { filasEn, llevaSeparador, pasoDe } from './rows';
import type { AccionDeMenu, AvisoDeMenu, Vacio } from './types';
import { useAnchor } from './useAnchor';
import { useHoverLeave } from './useHoverLeave';
import { useMenuFocus } from './useMenuFocus';
import { useMenuPosition } from './useMenuPosition';
import { useOnlyMenu } from './useOnlyMenu';

export interface MenuDeOpcionesProps {
  /** In the coordinates of the window, as events and measured elements give them. */
  ancla: Ancla | null | undefined;
  acciones?: readonly (AccionDeMenu | Vacio)[];
  aviso?: AvisoDeMenu | null;
  /** The menu closes, for whatever reason; whoever opened it then takes it away. */
  onCerrar: () => void;
  etiqueta?: string;
  /** Opened by pointing at the anchor: closes when the pointer goes away. */
  modoHover?: boolean;
  lado?: LadoDeMenu | 'auto';
  /** A bar of buttons with an arrow, or a vertical list. */
  forma?: FormaDeMenu;
  /** A ring around the anchor; a bar draws one unless told otherwise. */
  resalte?: boolean;
  colorResalte?: string;
  zIndex?: number;
}

/** The popup menu of the whole application. There is never more than one open. */
export function MenuDeOpciones({ ancla, acciones = [], ...menu }: MenuDeOpcionesProps) {
  if (!ancla || (!menu.aviso && !acciones.some(Boolean))) return null;
  return <Menu {...menu} acciones={acciones} de={ancla} />;
}

const VOLVER = '__volver';

interface MenuProps extends Omit<MenuDeOpcionesProps, 'ancla'> {
  de: Ancla;
  acciones: readonly (AccionDeMenu | Vacio)[];
}

function Menu({
  de,
  acciones,
  aviso,
  onCerrar,
  etiqueta,
  modoHover = false,
  lado = 'auto',
  forma = 'barra',
  resalte = forma === 'barra',
  colorResalte,
  zIndex = LAYERS.popupMenu,
}: MenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  const [camino, setCamino] = useState<readonly string[]>([]);
  const { filas, padre, andado } = filasEn(acciones, camino);
  const rows = padre ? [{ key: VOLVER, label: padre.label, grupo: 'volver' }, ...filas] : filas;
  const hasIcons = Boolean(padre) || rows.some(({ Icono, icono }) => Icono || icono);

  const ancla = useAnchor(menu, de, onCerrar);
  const contents = [rows.length, ...andado].join('\n');
  // What opens by itself mustn't cover what stands before its anchor.
  const corner = modoHover && forma === 'lista' ? { ...ancla, right: ancla.left } : ancla;
  const position = useMenuPosition(menu, { ancla: corner, forma, lado, contents });
  const focus = useMenuFocus(menu, !modoHover);
  useOnlyMenu(onCerrar);
  useOverlay({ inside: menu, press: modoHover ? 'pass' : 'swallow', onClose: onCerrar });
  useHoverLeave(modoHover, ancla, menu, onCerrar);

  const choose = (accion: AccionDeMenu, event: MouseEvent<HTMLButtonElement>) => {
    if (accion.key === VOLVER) {
      focus.wanted.current = padre && pasoDe(padre);
      setCamino(andado.slice(0, -1));
    } else if (accion.submenu) {
      focus.wanted.current = VOLVER;
      setCamino([...andado, pasoDe(accion)]);
    } else {
      accion.onClick?.(event);
      if (!accion.mantenerAbierto) onCerrar();
    }
  };

  return (
    <Portal>
      <div className={styles.layer} style={{ zIndex }}>
        {/* Takes the presses that would otherwise get lost in embedded pages. */}
        {!modoHover && <div className={styles.catcher} />}
        {resalte && <Ring ancla={sinZoom(ancla)} color={colorResalte} />}
        <div
          ref={menu}
          role="menu"
          aria-label={etiqueta}
          aria-orientation={forma === 'lista' ? 'vertical' : 'horizontal'}
          tabIndex={-1}
          className={styles.menu}
          data-forma={forma}
          data-lado={position?.lado}
          style={position ? { left: position.left, top: position.top } : undefined}
          onKeyDown={focus.onKeyDown}
          onContextMenu={(event) => event.preventDefault()}
        >
          {position?.flecha !== undefined && (
            <span className={styles.arrow} style={{ left: position.flecha }} />
          )}
          <div className={styles.rows}>
            {aviso && (
              <span className={styles.notice} title={aviso.title}>
                {aviso.icono}
                <span>{aviso.texto}</span>
              </span>
            )}
            {rows.map((accion, index) => (
              <FilaDeMenu
                key={pasoDe(accion)}
                accion={accion}
                forma={forma}
                esVolver={accion.key === VOLVER}
                conIconos={hasIcons}
                separada={forma === 'lista' && llevaSeparador(accion, rows[index - 1])}
                onElegir={(event) => choose(accion, event)}
                onFecha={(date) => {
                  accion.fecha?.onChange(date);
                  onCerrar();
                }}
              />
            ))}
          </div>
        </div>
      </div>
    </Portal>
  );
}

function Ring({ ancla, color }: { ancla: RectDeAncla; color: string | undefined }) {
  const style: CSSProperties = {
    left: ancla.left,
    top: ancla.top,
    width: ancla.ancho,
    height: ancla.alto,
    borderColor: color,
  };
  return <span className={styles.ring} style={style} />;
}
