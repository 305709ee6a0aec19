import { X } from 'lucide-react';
import {
  type CSSProperties,
  type ReactNode,
  useId,
  useLayoutEffect,
  useRef,
  useSyncExternalStore,
} from 'react';
import { traducir } from '../../../i18n';
import { IconButton } from '../../Button';
import { bringIntoView } from '../../bringIntoView';
import { DialogFrame } from '../../DialogFrame';
import { LAYERS } from '../../layers';
import type { Icono, Vacio } from '../menu/types';
import styles from './ModalConSecciones.module.css';

export interface SeccionDeModal<Id extends string = string> {
  id: Id;
  label: string;
  icon?: Icono;
  /** Such as the number of things that wait there. */
  badge?: ReactNode;
}

export interface ModalConSeccionesProps<Id extends string> {
  open: boolean;
  onClose: () => void;
  icon?: Icono;
  title: ReactNode;
  subtitle?: ReactNode;
  /** After the title, on its line. */
  headerExtra?: ReactNode;
  items: readonly (SeccionDeModal<Id> | Vacio)[];
  active: Id;
  onSelect: (id: Id) => void;
  width?: number;
  height?: CSSProperties['height'];
  zIndex?: number;
  closeDisabled?: boolean;
  cargando?: boolean;
  /** Something was written that closing would lose. */
  sinGuardar?: boolean;
  /** What the active section shows. */
  children?: ReactNode;
}

/** A large dialog with its sections at the side, or above when the window is narrow. */
export function ModalConSecciones<Id extends string>({
  open,
  ...dialog
}: ModalConSeccionesProps<Id>) {
  return open ? <Dialogo {...dialog} /> : null;
}

function Dialogo<Id extends string>({
  onClose,
  icon: HeaderIcon,
  title,
  subtitle,
  headerExtra,
  items,
  active,
  onSelect,
  width = 900,
  height = 'min(640px, 90 * var(--vh))',
  zIndex = LAYERS.sectionedDialog,
  closeDisabled = false,
  cargando = false,
  sinGuardar,
  children,
}: Omit<ModalConSeccionesProps<Id>, 'open'>) {
  const titleId = useId();
  const isNarrow = useSyncExternalStore(onResize, windowIsNarrow);
  const contentRef = useRef<HTMLDivElement>(null);
  // Each section begins at its top, however far down the last one was read.
  useLayoutEffect(() => {
    if (active && contentRef.current) contentRef.current.scrollTop = 0;
  }, [active]);
  return (
    <DialogFrame
      labelledBy={titleId}
      busy={cargando}
      unsaved={sinGuardar}
      dim={0.5}
      zIndex={zIndex}
      style={{ maxWidth: width, height }}
      onClose={(how) => {
        if (!closeDisabled && !(cargando && how === 'press')) onClose();
      }}
    >
      <header className={styles.header}>
        {HeaderIcon && (
          <span className={styles.badge}>
            <HeaderIcon size={18} />
          </span>
        )}
        <div className={styles.titles}>
          <div className={styles.titleLine}>
            <h2 id={titleId}>{title}</h2>
            {headerExtra}
          </div>
          {subtitle && <p data-narrow={isNarrow || undefined}>{subtitle}</p>}
        </div>
        <IconButton label={traducir('Cerrar')} disabled={closeDisabled} onClick={onClose}>
          <X size={18} />
        </IconButton>
      </header>
      <div className={styles.body} data-narrow={isNarrow || undefined}>
        <nav className={styles.sections} aria-labelledby={titleId}>
          {items.filter(isSection).map(({ id, label, icon: Icon, badge }) => (
            <button
              key={id}
              ref={isNarrow && id === active ? bringIntoView : undefined}
              type="button"
              className={styles.section}
              title={label}
              aria-current={id === active ? 'page' : undefined}
              onClick={() => onSelect(id)}
            >
              {Icon && <Icon size={16} />}
              <span>{label}</span>
              {badge}
            </button>
          ))}
        </nav>
        <div ref={contentRef} className={styles.content}>
          {children}
        </div>
      </div>
    </DialogFrame>
  );
}

const isSection = <Id extends string>(
  item: SeccionDeModal<Id> | Vacio,
): item is SeccionDeModal<Id> => Boolean(item);

const NARROW = 680;
const windowIsNarrow = () => window.innerWidth < NARROW;

function onResize(listener: () => void) {
  window.addEventListener('resize', listener);
  return () => window.removeEventListener('resize', listener);
}
