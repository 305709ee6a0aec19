import styles from './Switch.module.css';

interface SwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** What is on or off, for assistive technology. */
  label: string;
  disabled?: boolean;
  /** For a label that stands elsewhere; one around the switch needs none. */
  id?: string;
}

/** Something that is on or off and changes at once. */
export const Switch = ({ checked, onChange, label, ...rest }: SwitchProps) => (
  <button
    type="button"
    role="switch"
    aria-checked={checked}
    aria-label={label}
    {...rest}
    className={styles.track}
    onClick={() => onChange(!checked)}
  >
    <span className={styles.thumb} />
  </button>
);
