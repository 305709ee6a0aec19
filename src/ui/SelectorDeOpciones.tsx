import { ChevronDown } from 'lucide-react';
import {
  type CSSProperties,
  type KeyboardEvent,
  type ReactNode,
  useId,
  useRef,
  useState,
} from 'react';
import { traducir } from '../i18n';
import { useDropDown } from './floating';
import { ListaDeOpciones, type Opcion, type OpcionVacia } from './ListaDeOpciones';
import { LAYERS } from './layers';
import { useOverlay } from './overlays';
import { Portal } from './Portal';
import styles from './SelectorDeOpciones.module.css';
import type { ThemePalette } from './theme';

const MIN_MENU_WIDTH = 232;
const ROOM = 340;

interface SelectorDeOpcionesProps<Id extends string | number> {
  opciones?: readonly Opcion<Id>[];
  valor?: string | number | null;
  /** Called with the id as the option holds it, or with an empty text for the empty choice. */
  onChange?: (id: Id | '') => void;
  theme: ThemePalette;
  placeholder?: string;
  vacio?: OpcionVacia | null;
  /** Shown in the trigger whatever is chosen. */
  iconoFijo?: ReactNode;
  title?: string;
  disabled?: boolean;
  ancho?: CSSProperties['width'];
  anchoMenu?: number;
  alto?: number;
  estilo?: CSSProperties;
  textoVacio?: string;
  buscar?: string;
  umbral?: number;
  maximo?: number;
  /** Its name for assistive technology. */
  etiqueta?: string;
  /** Looks like the text fields around it. */
  comoCampo?: boolean;
}

/** A compact drop-down: shows the current choice and opens the list of options. */
export function SelectorDeOpciones<Id extends string | number>({
  opciones = [],
  valor,
  onChange,
  theme,
  placeholder = traducir('Elegir…'),
  vacio = null,
  iconoFijo,
  title,
  disabled = false,
  ancho = '100%',
  anchoMenu,
  estilo,
  textoVacio,
  buscar,
  umbral = 8,
  maximo,
  etiqueta,
  comoCampo = false,
  alto = comoCampo ? 40 : 28,
}: SelectorDeOpcionesProps<Id>) {
  const trigger = useRef<HTMLButtonElement>(null);
  const menu = useRef<HTMLDivElement>(null);
  const menuId = useId();
  const [wantsOpen, setOpen] = useState(false);
  const open = wantsOpen && !disabled;

  const close = (giveFocusBack: boolean) => {
    if (giveFocusBack) trigger.current?.focus({ preventScroll: true });
    setOpen(false);
  };
  useOverlay({
    open,
    inside: [trigger, menu],
    press: 'pass',
    onClose: (how) => close(how === 'escape'),
  });
  const placement = useDropDown({
    open,
    trigger,
    room: ROOM,
    width: ({ width }) => anchoMenu ?? Math.max(width, MIN_MENU_WIDTH),
  });

  const chosen =
    valor === null || valor === undefined
      ? undefined
      : opciones.find(({ id }) => String(id) === String(valor));
  const label = chosen?.label ?? vacio?.label ?? placeholder;
  const icon = iconoFijo ?? chosen?.icon;

  // A short list leaves the focus on the trigger; the arrows lead into it.
  const onKeyDown = (event: KeyboardEvent) => {
    if (!open || (event.key !== 'ArrowDown' && event.key !== 'ArrowUp')) return;
    event.preventDefault();
    const rows = menu.current?.querySelectorAll<HTMLElement>('[data-fila]');
    const selected = menu.current?.querySelector<HTMLElement>(
      '[aria-selected="true"]:not([aria-disabled])',
    );
    (selected ?? (event.key === 'ArrowDown' ? rows?.[0] : rows?.[rows.length - 1]))?.focus();
  };

  return (
    <>
      <button
        ref={trigger}
        type="button"
        role="combobox"
        aria-haspopup="listbox"
        aria-expanded={open}
        aria-controls={open ? menuId : undefined}
        aria-label={etiqueta}
        title={title ?? chosen?.label ?? placeholder}
        disabled={disabled}
        className={styles.trigger}
        onClick={() => setOpen(!open)}
        onKeyDown={onKeyDown}
        style={{
          width: ancho,
          height: alto,
          background: theme.bg.secondary,
          borderColor: theme.border.secondary || theme.border.primary,
          color: chosen ? theme.text.primary : 'var(--text-faint)',
          fontWeight: chosen ? 600 : 400,
          ...(comoCampo && LIKE_A_FIELD),
          ...estilo,
        }}
      >
        {icon && (
          <span
            className={styles.icon}
            style={{ color: (!iconoFijo && chosen?.color) || theme.text.subtle }}
          >
            {icon}
          </span>
        )}
        <span className={styles.label}>
          {label}
          {chosen?.detalle && (
            <span style={{ color: 'var(--text-faint)', fontWeight: 400 }}> · {chosen.detalle}</span>
          )}
        </span>
        {chosen?.marca}
        <ChevronDown size={12} aria-hidden="true" style={{ color: theme.text.subtle }} />
      </button>
      {open && placement && (
        <Portal>
          <div
            ref={menu}
            id={menuId}
            data-selector-lista=""
            className={styles.menu}
            style={{
              ...placement.style,
              zIndex: LAYERS.selectorMenu,
              width: placement.width,
              background: theme.bg.surface,
              borderColor: theme.border.primary,
            }}
          >
            <ListaDeOpciones
              opciones={opciones}
              valor={valor}
              vacio={vacio}
              theme={theme}
              umbral={umbral}
              maximo={maximo}
              textoVacio={textoVacio}
              buscar={buscar}
              altoMax={Math.max(160, placement.space - 16)}
              onCerrar={() => close(true)}
              onElegir={(opcion) => {
                close(menu.current?.contains(document.activeElement) === true);
                onChange?.(opcion ? opcion.id : '');
              }}
            />
          </div>
        </Portal>
      )}
    </>
  );
}

const LIKE_A_FIELD: CSSProperties = {
  padding: '0 12px',
  borderRadius: 'var(--radius-m)',
  background: 'var(--bg-surface)',
  fontSize: 'var(--type-base)',
  fontWeight: 400,
};
