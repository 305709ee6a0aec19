import { Check, Eye, EyeOff } from 'lucide-react';
import {
  type ComponentProps,
  createContext,
  type ReactNode,
  useContext,
  useId,
  useMemo,
  useState,
} from 'react';
import { traducir } from '../i18n';
import { classes } from './classes';
import styles from './Field.module.css';
import { FormLabel } from './FormLabel';

interface FieldIds {
  id: string;
  describedBy: string | undefined;
  invalid: boolean;
}

const FieldContext = createContext<FieldIds | null>(null);

interface FieldProps {
  label: ReactNode;
  /** A short help under the input; an error takes its place. */
  hint?: ReactNode;
  error?: ReactNode;
  /** Something at the right end of the label's line, such as a link. */
  aside?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** A label with its input, tied together for assistive technology. */
export function Field({ label, hint, error, aside, className, children }: FieldProps) {
  const id = useId();
  const note = error || hint;
  const noteId = note ? `${id}-note` : undefined;
  const ids = useMemo(
    () => ({ id, describedBy: noteId, invalid: Boolean(error) }),
    [id, noteId, error],
  );
  return (
    <div className={classes(styles.field, className)}>
      <div className={styles.heading}>
        <FormLabel htmlFor={id} style={LABEL_STYLE}>
          {label}
        </FormLabel>
        {aside}
      </div>
      <FieldContext value={ids}>{children}</FieldContext>
      {note && (
        <p
          id={noteId}
          className={error ? styles.error : styles.hint}
          role={error ? 'alert' : undefined}
        >
          {note}
        </p>
      )}
    </div>
  );
}

const LABEL_STYLE = { margin: 0, color: 'var(--text-primary)' };

function useFieldAttributes() {
  const field = useContext(FieldContext);
  if (!field) return {};
  return {
    id: field.id,
    'aria-describedby': field.describedBy,
    'aria-invalid': field.invalid || undefined,
  };
}

export function TextInput({ className, type = 'text', ...rest }: ComponentProps<'input'>) {
  return (
    <input
      {...useFieldAttributes()}
      {...rest}
      type={type}
      className={classes(styles.input, className)}
    />
  );
}

export function TextArea({ className, ...rest }: ComponentProps<'textarea'>) {
  return (
    <textarea {...useFieldAttributes()} {...rest} className={classes(styles.input, className)} />
  );
}

export function PasswordInput({ className, ...rest }: Omit<ComponentProps<'input'>, 'type'>) {
  const [shown, setShown] = useState(false);
  const label = shown ? traducir('Ocultar la contraseña') : traducir('Mostrar la contraseña');
  return (
    <div className={styles.password}>
      <TextInput
        autoCapitalize="none"
        autoCorrect="off"
        spellCheck={false}
        {...rest}
        type={shown ? 'text' : 'password'}
        className={className}
      />
      <button
        type="button"
        className={styles.reveal}
        aria-label={label}
        title={label}
        disabled={rest.disabled}
        onClick={() => setShown(!shown)}
      >
        {shown ? <EyeOff size={16} /> : <Eye size={16} />}
      </button>
    </div>
  );
}

interface CheckboxProps extends Omit<ComponentProps<'input'>, 'type' | 'onChange' | 'children'> {
  checked: boolean;
  onChange: (checked: boolean) => void;
  error?: ReactNode;
  /** The label; links inside it stay links. */
  children: ReactNode;
}

export function Checkbox({
  checked,
  onChange,
  error,
  className,
  children,
  ...rest
}: CheckboxProps) {
  const errorId = useId();
  return (
    <div className={className}>
      <label className={styles.checkbox}>
        <span className={styles.box}>
          <input
            aria-invalid={error ? true : undefined}
            aria-describedby={error ? errorId : undefined}
            {...rest}
            type="checkbox"
            checked={checked}
            onChange={(event) => onChange(event.target.checked)}
          />
          <Check size={12} strokeWidth={3} aria-hidden="true" />
        </span>
        <span>{children}</span>
      </label>
      {error && (
        <p id={errorId} className={classes(styles.error, styles.underCheckbox)} role="alert">
          {error}
        </p>
      )}
    </div>
  );
}
