import { X } from 'lucide-react';
import { type ReactNode, useId, useRef } from 'react';
import { traducir } from '../i18n';
import { classes } from './classes';
import { useDialogFocus } from './dialogFocus';
import { LAYERS } from './layers';
import styles from './Modal.module.css';
import { useOverlay } from './overlays';
import { Portal } from './Portal';
import type { ThemePalette } from './theme';

interface ModalProps {
  isOpen: boolean;
  onClose: () => void;
  children?: ReactNode;
  title?: ReactNode;
  theme?: ThemePalette;
  isDark?: boolean;
  size?: 'sm' | 'md' | 'lg' | 'xl';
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
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  const titleId = useId();
  useOverlay({ inside: panel, press: layer, closesOnEscape: false, onClose });
  useDialogFocus(panel);

  const bg = theme?.bg ?? PLAIN.bg;
  const border = theme?.border ?? PLAIN.border;
  return (
    <Portal>
      <div ref={layer} className={styles.layer} style={{ zIndex: LAYERS.modal }}>
        <div
          className={styles.backdrop}
          style={{ background: `rgb(0 0 0 / ${isDark ? 0.5 : 0.3})` }}
        />
        <div
          ref={panel}
          role="dialog"
          aria-modal="true"
          aria-labelledby={title ? titleId : undefined}
          tabIndex={-1}
          className={classes(styles.panel, styles[size], className)}
          style={{
            background: bg.glass,
            borderColor: border.glass,
            // The dimmed page shines through grey under light glass.
            backdropFilter: isDark ? 'blur(20px)' : 'blur(20px) brightness(1.45)',
          }}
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
        </div>
      </div>
    </Portal>
  );
}

const PLAIN = {
  bg: { glass: 'rgba(241, 245, 249, 0.7)', glassHover: 'rgba(241, 245, 249, 0.85)' },
  border: { glass: 'rgba(203, 213, 225, 0.3)', glassLight: 'rgba(203, 213, 225, 0.2)' },
  text: '#0a0a0a',
};
