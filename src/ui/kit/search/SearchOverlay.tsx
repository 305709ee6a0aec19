import { type KeyboardEvent, type ReactNode, useRef } from 'react';
import { traducir } from '../../../i18n';
import { indexByKey } from '../../arrowKeys';
import { DialogFrame } from '../../DialogFrame';
import { SearchField } from '../../SearchField';
import { Spinner } from '../../Spinner';
import { useSettled } from '../../useSettled';
import styles from './SearchOverlay.module.css';

/** Fewer letters find everything. */
export const SEARCHED_FROM = 2;

interface SearchOverlayProps {
  value: string;
  onChange: (text: string) => void;
  onClose: () => void;
  placeholder?: string;
  loading?: boolean;
  loadingMessage?: ReactNode;
  /** What is said when nothing was found. */
  emptyMessage?: ReactNode;
  /** One element each, a button that opens it: the arrows lead from one to another. */
  results: readonly ReactNode[];
  /** Why there are none. */
  error?: ReactNode;
  /** Stands beside the field. */
  children?: ReactNode;
}

/** A search over the page, with what it finds below the field. */
export function SearchOverlay({
  value,
  onChange,
  onClose,
  placeholder = traducir('Buscar…'),
  loading = false,
  loadingMessage = traducir('Buscando…'),
  emptyMessage = traducir('Sin resultados'),
  results,
  error,
  children,
}: SearchOverlayProps) {
  const panel = useRef<HTMLDivElement>(null);
  const isTooShort = value.trim().length < SEARCHED_FROM;

  function walk(event: KeyboardEvent) {
    const { key, target } = event;
    // What was typed here is no loss.
    if (key === 'Escape' && !event.nativeEvent.isComposing) {
      event.stopPropagation();
      return onClose();
    }
    const isInField = target instanceof HTMLInputElement;
    if (isInField && key !== 'ArrowDown' && key !== 'Enter') return;
    const found = [
      ...(panel.current?.querySelectorAll<HTMLElement>('[data-results] button') ?? []),
    ];
    if (isInField && key === 'Enter') {
      // The key must not also press what has the focus next.
      event.preventDefault();
      return found[0]?.click();
    }
    const at = found.indexOf(target as HTMLElement);
    const next = key === 'ArrowUp' && at === 0 ? null : indexByKey(key, at, found.length);
    const field = panel.current?.querySelector('input');
    const goal = next === null ? key === 'ArrowUp' && field : found[next];
    if (!goal) return;
    event.preventDefault();
    goal.focus();
  }

  const count =
    results.length === 1
      ? traducir('1 resultado')
      : traducir('{{n}} resultados', { n: results.length });
  const found = results.length > 0 ? count : traducir('Sin resultados');
  const said = useSettled(isTooShort || loading ? '' : found, 700);

  return (
    <DialogFrame label={placeholder} dim={0.4} className={styles.panel} onClose={onClose}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the arrows only lead from one result to another. */}
      <div ref={panel} className={styles.content} onKeyDown={walk}>
        <div className={styles.head}>
          <SearchField
            data-foco=""
            size="md"
            clears
            label={placeholder}
            value={value}
            onChange={onChange}
          />
          {children}
        </div>
        {/* The whole list would be said at each letter. */}
        <p role="status" className={styles.told}>
          {said}
        </p>
        <div className={styles.body}>
          {isTooShort ? (
            <p>{traducir('Escribí al menos 2 caracteres para buscar')}</p>
          ) : (
            <>
              {error && <p role="alert">{error}</p>}
              {results.length === 0 && !loading && !error && <p>{emptyMessage}</p>}
              <div data-results="">{results}</div>
              {loading && (
                <p className={styles.loading}>
                  <Spinner size="xs" />
                  {loadingMessage}
                </p>
              )}
            </>
          )}
        </div>
      </div>
    </DialogFrame>
  );
}
