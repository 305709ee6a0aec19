/*
 * Offers the given calendars in a selector, next to an empty choice for the workspace's own. Each
 * calendar is labelled with its name, followed by the account's address where there is one.
 */
import { traducir } from '../../i18n';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import type { CalendarCollection } from '../data/useCollections';

interface CalendarChoiceProps {
  collections: readonly CalendarCollection[];
  /** Null is the workspace's own. */
  valor: string | null;
  /**
   * An empty id from the selector is turned into null first, so callers get the same value that
   * `valor` uses.
   */
  onChange: (id: string | null) => void;
  disabled?: boolean;
}

/** In which calendar an event is kept. */
export function CalendarChoice({ collections, valor, onChange, disabled }: CalendarChoiceProps) {
  const { theme } = useTheme();
  return (
    <SelectorDeOpciones
      theme={theme}
      valor={valor}
      disabled={disabled === true}
      alto={28}
      etiqueta={traducir('Calendario')}
      vacio={{ label: traducir('Quorvanelle (local)') }}
      opciones={collections.map(({ id, name, account_email: email }) => ({
        id,
        label: email ? `${name} — ${email}` : name,
      }))}
      onChange={(id) => onChange(id || null)}
    />
  );
}
