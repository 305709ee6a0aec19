import type { CSSProperties, ReactNode } from 'react';

interface FormLabelProps {
  htmlFor?: string;
  children: ReactNode;
  required?: boolean;
  className?: string;
  style?: CSSProperties;
  variant?: string;
  dark?: boolean;
}

/** The label above a form field. `Field` brings it along with its input. */
export function FormLabel({
  htmlFor,
  children,
  required = false,
  className = '',
  style,
  variant = 'default',
  dark = false,
}: FormLabelProps) {
  const strong = variant === 'default';
  const lightColour = strong ? '#0f172a' : '#334155';
  return (
    <label
      htmlFor={htmlFor}
      className={className}
      style={{
        display: 'block',
        marginBottom: '0.5rem',
        fontSize: 'var(--type-m)',
        color: dark ? 'rgba(255,255,255,0.85)' : lightColour,
        fontWeight: strong ? 600 : 500,
        letterSpacing: strong ? '0.3px' : undefined,
        ...style,
      }}
    >
      {children}
      {required && <span style={{ marginLeft: 4, color: '#ef4444' }}>*</span>}
    </label>
  );
}
