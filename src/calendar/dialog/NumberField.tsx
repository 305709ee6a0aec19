/*
 * Keeps the raw text while somebody types and reports a bounded number on each change; leaving the
 * field shows `value` again.
 */
import { useState } from 'react';
import styles from './Dialog.module.css';

interface NumberFieldProps {
  value: number;
  label: string;
  disabled: boolean;
  onChange: (value: number) => void;
}

const MOST = 999;

/** A whole number from 1 to 999. It may be empty while somebody types. */
export function NumberField({ value, label, disabled, onChange }: NumberFieldProps) {
  const [typed, setTyped] = useState<string | null>(null);
  return (
    <input
      type="number"
      className={styles.number}
      aria-label={label}
      min={1}
      max={MOST}
      disabled={disabled}
      value={typed ?? value}
      onChange={({ target }) => {
        setTyped(target.value);
        // Empty text becomes 0 and so counts as 1; 12.7 gives 12, -5 gives 1 and 5000 gives 999.
        onChange(Math.min(MOST, Math.max(1, Math.trunc(Number(target.value)) || 1)));
      }}
      onBlur={() => setTyped(null)}
    />
  );
}
