import { Check, Search } from 'lucide-react';
import {
  Fragment,
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import { traducir } from '../i18n';
import { searchBy } from '../records/search';
import { classes } from './classes';
import styles from './ListaDeOpciones.module.css';
import type { ThemePalette } from './theme';

export interface Opcion<Id extends string | number = string | number> {
  /** Compared as text with the current value. */
  id: Id;
  label: string;
  /** After the label, quieter: where it lies. It is searched, too. */
  detalle?: string | undefined;
  icon?: ReactNode;
  color?: string;
  count?: number | string;
  /** Beside the label: where it comes from. */
  marca?: ReactNode;
  /** Heads the options that stand together under it. */
  grupo?: string;
  /** Can't be chosen, and shows as already chosen. */
  disabled?: boolean;
  title?: string;
}

/** The row that stands for no value. */
export interface OpcionVacia {
  label: string;
  icon?: ReactNode;
  color?: string;
}

export interface ListaDeOpcionesProps<Id extends string | number> {
  opciones?: readonly Opcion<Id>[];
  valor?: string | number | null;
  /** Called with null for the empty choice. */
  onElegir?: (opcion: Opcion<Id> | null) => void;
  onCerrar?: () => void;
  theme: ThemePalette;
  vacio?: OpcionVacia | null;
  /** The search field shows when there are more options than this. */
  umbral?: number;
  altoMax?: number;
  autoFoco?: boolean;
  textoVacio?: string;
  /** In the empty search field. */
  buscar?: string | undefined;
  /** So many are drawn; a longer list is searched. */
  maximo?: number;
}

interface Row<Id extends string | number> {
  opcion: Opcion<Id> | null;
  look: OpcionVacia & Partial<Opcion<Id>>;
  selected: boolean;
}

/** The list from which one thing of a set is chosen. */
export function ListaDeOpciones<Id extends string | number>({
  opciones = [],
  valor,
  onElegir,
  onCerrar,
  theme,
  vacio = null,
  umbral = 8,
  altoMax = 260,
  autoFoco = true,
  textoVacio,
  buscar = traducir('Buscar…'),
  maximo,
}: ListaDeOpcionesProps<Id>) {
  const [search, setSearch] = useState('');
  const [highlighted, setHighlighted] = useState(-1);
  const list = useRef<HTMLDivElement>(null);
  const input = useRef<HTMLInputElement>(null);
  const listId = useId();

  const query = queryOf(search);
  const rows = rowsOf(opciones, valor, vacio, query).slice(0, maximo);
  const hasSearch = opciones.length > umbral;
  // Whoever typed a name means what was found by it, and not the empty choice above that.
  const first = query && vacio && rows.length > 1 ? 1 : 0;

  useEffect(() => {
    if (autoFoco) input.current?.focus({ preventScroll: true });
  }, [autoFoco]);

  const choose = (row: Row<Id> | undefined) => {
    if (row && !row.opcion?.disabled) onElegir?.(row.opcion);
  };

  const move = (step: 1 | -1) => {
    if (rows.length === 0) return;
    const from = highlighted < 0 ? (step < 0 ? 0 : first - 1) : highlighted;
    const next = (from + step + rows.length) % rows.length;
    setHighlighted(next);
    requestAnimationFrame(() => {
      const row = list.current?.querySelector<HTMLElement>(`[data-fila="${next}"]`);
      row?.scrollIntoView({ block: 'nearest' });
      // The focus goes along when it stands on a row, not when it is in the search field.
      if (list.current?.contains(document.activeElement)) row?.focus({ preventScroll: true });
    });
  };

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    const action = {
      Escape: () => onCerrar?.(),
      ArrowDown: () => move(1),
      ArrowUp: () => move(-1),
      Enter: () => choose(rows[highlighted] ?? (hasSearch ? rows[first] : undefined)),
    }[event.key];
    if (!action) return;
    event.preventDefault();
    // The dialog around the list must not take the same key.
    event.stopPropagation();
    action();
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keys belong to the field and the rows inside.
    <div className={styles.frame} onKeyDown={onKeyDown}>
      {hasSearch && (
        <div className={styles.search} style={{ background: theme.bg.tertiary }}>
          <Search size={13} aria-hidden="true" style={{ color: theme.text.subtle }} />
          <input
            ref={input}
            value={search}
            onChange={(event) => {
              setSearch(event.target.value);
              if (queryOf(event.target.value) !== query) setHighlighted(-1);
            }}
            placeholder={buscar}
            aria-label={buscar}
            aria-controls={listId}
            aria-activedescendant={highlighted < 0 ? undefined : rowId(listId, highlighted)}
            autoComplete="off"
            spellCheck={false}
            style={{ color: theme.text.primary }}
          />
        </div>
      )}
      <div
        ref={list}
        id={listId}
        role="listbox"
        tabIndex={-1}
        // In a dialog the arrows work here at once.
        data-foco={hasSearch ? undefined : ''}
        className={styles.list}
        style={{ maxHeight: altoMax }}
      >
        {rows.length === 0 && (
          <p className={styles.none} style={{ color: 'var(--text-faint)' }}>
            {query
              ? traducir('Nada con ese nombre')
              : (textoVacio ?? traducir('No hay nada para elegir'))}
          </p>
        )}
        {rows.map((row, index) => (
          <Fragment key={row.opcion ? `o${row.opcion.id}` : 'vacio'}>
            {row.look.grupo && row.look.grupo !== rows[index - 1]?.look.grupo && (
              <p className={styles.heading} style={{ color: 'var(--text-faint)' }}>
                {row.look.grupo}
              </p>
            )}
            <button
              id={rowId(listId, index)}
              type="button"
              role="option"
              aria-selected={row.selected}
              aria-disabled={row.opcion?.disabled || undefined}
              data-fila={index}
              title={row.look.title}
              className={classes(styles.row, row.selected && styles.selected)}
              style={{
                color: theme.text[row.selected ? 'primary' : 'secondary'],
                background: rowBackground(theme, index === highlighted, row.selected),
              }}
              onMouseMove={() => setHighlighted(index)}
              onFocus={() => setHighlighted(index)}
              onClick={() => choose(row)}
            >
              {row.look.icon && (
                <span
                  className={styles.icon}
                  style={{ color: row.look.color ?? theme.text.subtle }}
                >
                  {row.look.icon}
                </span>
              )}
              <span className={styles.label}>
                {row.look.label}
                {row.look.detalle && (
                  <span style={{ color: 'var(--text-faint)' }}> · {row.look.detalle}</span>
                )}
              </span>
              {row.look.marca}
              {row.look.count !== undefined && (
                <span className={styles.count} style={{ color: 'var(--text-faint)' }}>
                  {row.look.count}
                </span>
              )}
              {row.selected && (
                <Check
                  size={13}
                  strokeWidth={2.5}
                  aria-hidden="true"
                  className={styles.check}
                  style={{ color: theme.functional.blue }}
                />
              )}
            </button>
          </Fragment>
        ))}
      </div>
    </div>
  );
}

const queryOf = (search: string) => search.trim().toLowerCase();
const rowId = (listId: string, index: number) => `${listId}-${index}`;

const byText = searchBy<Opcion<string | number>>(({ label, detalle }) => [label, detalle]);

function rowsOf<Id extends string | number>(
  opciones: readonly Opcion<Id>[],
  valor: string | number | null | undefined,
  vacio: OpcionVacia | null,
  query: string,
): Row<Id>[] {
  const hasValue = valor !== null && valor !== undefined;
  const rows = opciones.filter(byText(query)).map((opcion): Row<Id> => {
    const isValue = hasValue && String(opcion.id) === String(valor);
    return { opcion, look: opcion, selected: isValue || opcion.disabled === true };
  });
  return vacio ? [{ opcion: null, look: vacio, selected: !hasValue }, ...rows] : rows;
}

function rowBackground(theme: ThemePalette, isHighlighted: boolean, isSelected: boolean) {
  if (isHighlighted) return theme.bg.hover;
  return isSelected ? theme.bg.tertiary : undefined;
}
