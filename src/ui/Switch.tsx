import styles from './Switch.module.css';

interface SwitchProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /** What is on or off, for assistive technology. */
  label: string;
  disabled?: boolean;
}

/** Something that is on or off and changes at once. */
export const Switch = ({ checked, onChange, label, disabled }: SwitchProps) => (
  <button
    type="button"
    role="switch"
    aria-checked={checked}
    aria-label={label}
    disabled={disabled}
    className={styles.track}
    onClick={() => onChange(!checked)}
  >
    <span className={styles.thumb} />
  </button>
);
