import { Search } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { traducir } from '../../i18n';
import { Spinner } from '../../ui/Spinner';
import styles from './PaletaDeComandos.module.css';

interface CampoDePaletaProps {
  valor: string;
  ocupada: boolean;
  listId: string;
  /** The element of the chosen row. */
  activa: string | undefined;
  onCambiar: (texto: string) => void;
  onKeyDown: (event: KeyboardEvent) => void;
}

export function CampoDePaleta({
  valor,
  ocupada,
  listId,
  activa,
  onCambiar,
  onKeyDown,
}: CampoDePaletaProps) {
  const placeholder = traducir('Buscar documentos, recaps, tareas, personas…');
  return (
    <div className={styles.field}>
      <span className={styles.search}>
        {ocupada ? <Spinner size="sm" color="current" /> : <Search size={18} aria-hidden="true" />}
      </span>
      <input
        data-foco=""
        role="combobox"
        aria-expanded={activa !== undefined}
        aria-controls={listId}
        aria-activedescendant={activa}
        aria-autocomplete="list"
        aria-label={placeholder}
        placeholder={placeholder}
        autoComplete="off"
        autoCorrect="off"
        spellCheck={false}
        enterKeyHint="go"
        value={valor}
        onChange={(event) => onCambiar(event.target.value)}
        onKeyDown={onKeyDown}
      />
      {ocupada && valor && <span className={styles.busy}>{traducir('Buscando…')}</span>}
      <kbd className={styles.key}>ESC</kbd>
    </div>
  );
}
