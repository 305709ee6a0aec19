import type { ComponentProps, MouseEvent, ReactNode } from 'react';
import styles from './Button.module.css';
import { classes } from './classes';
import { useLabelInRow } from './rowName';
import { Spinner } from './Spinner';

type Variant = 'primary' | 'secondary' | 'quiet' | 'danger';
type Size = 'sm' | 'md' | 'lg';

interface ButtonProps extends ComponentProps<'button'> {
  variant?: Variant;
  size?: Size;
  /** Shows progress and ignores presses, without losing the focus. */
  busy?: boolean;
  icon?: ReactNode;
  /** As wide as what holds it. */
  block?: boolean;
}

export function Button({
  variant = 'secondary',
  size = 'md',
  busy = false,
  icon,
  block = false,
  className,
  children,
  onClick,
  type = 'button',
  ...rest
}: ButtonProps) {
  const text = typeof children === 'string' ? children : '';
  const name = useLabelInRow(text);
  return (
    <button
      aria-label={text && name !== text ? name : undefined}
      {...rest}
      type={type}
      aria-busy={busy || undefined}
      aria-disabled={busy || undefined}
      onClick={busy ? ignore : onClick}
      className={classes(
        styles.button,
        styles[variant],
        styles[size],
        block && styles.block,
        busy && styles.busy,
        className,
      )}
    >
      <span className={styles.content}>
        {icon}
        {children}
      </span>
      {busy && (
        <span className={styles.progress}>
          <Spinner size={size === 'sm' ? 'xs' : 'sm'} color="current" />
        </span>
      )}
    </button>
  );
}

interface IconButtonProps extends Omit<ComponentProps<'button'>, 'aria-label'> {
  /** What the button does, for assistive technology and as its tooltip. */
  label: string;
  size?: Size;
  variant?: 'quiet' | 'secondary';
}

export function IconButton({
  label,
  size = 'md',
  variant = 'quiet',
  className,
  title = label,
  type = 'button',
  ...rest
}: IconButtonProps) {
  const name = useLabelInRow(label);
  return (
    <button
      {...rest}
      type={type}
      aria-label={name}
      title={title}
      className={classes(styles.button, styles[variant], styles[size], styles.icon, className)}
    />
  );
}

// The press must not submit the form either.
const ignore = (event: MouseEvent) => event.preventDefault();
