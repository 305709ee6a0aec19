import { Search, X } from 'lucide-react';
import { type ComponentProps, useRef } from 'react';
import { traducir } from '../i18n';
import { IconButton } from './Button';
import styles from './SearchField.module.css';

interface SearchFieldProps
  extends Omit<ComponentProps<'input'>, 'ref' | 'value' | 'onChange' | 'size'> {
  value: string;
  onChange: (text: string) => void;
  /** What is searched: its name, and what it says while it is empty. */
  label: string;
  size?: 'sm' | 'md';
  /** Offers to begin anew. */
  clears?: boolean;
}

/** Where people type what they look for, over a list. */
export function SearchField({
  value,
  onChange,
  label,
  size = 'sm',
  clears = false,
  ...rest
}: SearchFieldProps) {
  const field = useRef<HTMLInputElement>(null);
  return (
    <span className={styles.search} data-size={size}>
      <Search size={size === 'sm' ? 13 : 14} aria-hidden="true" />
      <input
        ref={field}
        value={value}
        placeholder={label}
        aria-label={label}
        autoComplete="off"
        spellCheck={false}
        onChange={({ target }) => onChange(target.value)}
        {...rest}
      />
      {clears && value && (
        <IconButton
          label={traducir('Borrar búsqueda')}
          size="sm"
          onClick={() => {
            onChange('');
            field.current?.focus();
          }}
        >
          <X size={13} />
        </IconButton>
      )}
    </span>
  );
}
