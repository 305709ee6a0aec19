import { X } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { traducir } from '../i18n';
import { DialogFrame } from './DialogFrame';
import { LAYERS } from './layers';
import styles from './Modal.module.css';
import type { ThemePalette } from './theme';

interface ModalProps {
  isOpen: boolean;
  onClose: () => void;
  children?: ReactNode;
  title?: ReactNode;
  theme?: ThemePalette;
  isDark?: boolean;
  size?: keyof typeof WIDTHS;
  className?: string;
}

/** The frame of a simple dialog. Escape is left to whoever opens it. */
export function Modal({ isOpen, ...frame }: ModalProps) {
  return isOpen ? <Frame {...frame} /> : null;
}

function Frame({
  onClose,
  children,
  title,
  theme,
  isDark = false,
  size = 'md',
  className,
}: Omit<ModalProps, 'isOpen'>) {
  const titleId = useId();
  const bg = theme?.bg ?? PLAIN.bg;
  const border = theme?.border ?? PLAIN.border;
  return (
    <DialogFrame
      labelledBy={title ? titleId : undefined}
      leavesEscape
      dim={isDark ? 0.5 : 0.3}
      zIndex={LAYERS.modal}
      className={className}
      style={{
        maxWidth: WIDTHS[size],
        maxHeight: 'calc(90 * var(--vh))',
        background: bg.glass,
        borderColor: border.glass,
        // The dimmed page shines through grey under light glass.
        backdropFilter: isDark ? 'blur(20px)' : 'blur(20px) brightness(1.45)',
      }}
      onClose={onClose}
    >
      {title && (
        <header
          className={styles.bar}
          style={{ background: bg.glassHover, borderColor: border.glassLight }}
        >
          <h2 id={titleId} style={{ color: theme?.text.primary ?? PLAIN.text }}>
            {title}
          </h2>
          <button
            type="button"
            className={styles.close}
            style={{ color: theme?.text.tertiary }}
            aria-label={traducir('Cerrar')}
            onClick={onClose}
          >
            <X size={20} aria-hidden="true" />
          </button>
        </header>
      )}
      <div className={styles.body}>{children}</div>
    </DialogFrame>
  );
}

const WIDTHS = { sm: '24rem', md: '28rem', lg: '32rem', xl: '42rem' } as const;

const PLAIN = {
  bg: { glass: 'rgba(241, 245, 249, 0.7)', glassHover: 'rgba(241, 245, 249, 0.85)' },
  border: { glass: 'rgba(203, 213, 225, 0.3)', glassLight: 'rgba(203, 213, 225, 0.2)' },
  text: '#0a0a0a',
};
