import { PanelLeftClose } from 'lucide-react';
import { type CSSProperties, type MouseEvent, type ReactNode, useRef } from 'react';
import { traducir } from '../../../i18n';
import { IconButton } from '../../Button';
import { bottomFoot } from '../../bottomNotices';
import type { Icono } from '../menu/types';
import { AsaDeRedimension } from './AsaDeRedimension';
import styles from './PanelLateral.module.css';
import { PanelPlegado } from './PanelPlegado';
import { useCovering } from './useCovering';

export interface PanelLateralProps {
  titulo: string;
  Icono?: Icono;
  /** Folded to a rail. */
  cerrada?: boolean;
  /** Folds and unfolds the panel; without it the panel can't be folded. */
  onAlternar?: () => void;
  ancho?: number;
  /** Begins to drag the right edge, such as `onResizeMouseDown` of `useAnchoRedimensionable`. */
  onAgrandar?: (event: MouseEvent) => void;
  /** Lies over what it leads to, where there is no room beside that. */
  cubre?: boolean;
  /** At the right end of the title. */
  acciones?: ReactNode;
  /** Under the title, above what scrolls. */
  cabecera?: ReactNode;
  /** Under what scrolls; its buttons stand at the right. */
  pie?: ReactNode;
  zIndex?: number;
  style?: CSSProperties;
  children?: ReactNode;
}

const COVERS = { position: 'absolute', inset: 0, width: '100%', zIndex: 3 } as const;

/** The list at the left of a section. */
export function PanelLateral({
  titulo,
  Icono,
  cerrada = false,
  onAlternar,
  ancho = 260,
  onAgrandar,
  cubre = false,
  acciones,
  cabecera,
  pie,
  zIndex = 2,
  style,
  children,
}: PanelLateralProps) {
  const panel = useRef<HTMLElement>(null);
  useCovering(panel, cubre && !cerrada);
  if (cerrada) {
    return <PanelPlegado title={titulo} icon={Icono} onExpand={onAlternar} zIndex={zIndex} />;
  }
  const place = cubre ? COVERS : { width: ancho, zIndex };
  return (
    <aside ref={panel} className={styles.panel} aria-label={titulo} style={{ ...place, ...style }}>
      <header className={styles.header}>
        <div className={styles.titleRow}>
          {onAlternar && (
            <IconButton label={traducir('Colapsar panel')} size="sm" onClick={onAlternar}>
              <PanelLeftClose size={15} />
            </IconButton>
          )}
          <h2>{titulo}</h2>
          {acciones}
        </div>
        {cabecera}
      </header>
      <div className={styles.body}>{children}</div>
      {pie && (
        <footer ref={bottomFoot} className={styles.footer}>
          {pie}
        </footer>
      )}
      {onAgrandar && !cubre && <AsaDeRedimension onMouseDown={onAgrandar} />}
    </aside>
  );
}
