import { type ReactNode, useId } from 'react';
import { DialogFrame } from './DialogFrame';
import { DialogHeader } from './kit/dialogs/DialogHeader';
import { DIALOG_WIDTHS } from './kit/dialogs/widths';
import { LAYERS } from './layers';
import styles from './Modal.module.css';
import type { ThemePalette } from './theme';

interface ModalProps {
  isOpen: boolean;
  onClose: () => void;
  children?: ReactNode;
  /** Without one there is no button that closes, either. */
  title?: ReactNode;
  theme?: ThemePalette;
  isDark?: boolean;
  size?: 'sm' | 'md' | 'lg' | 'xl';
  className?: string;
}

/** The frame of a simple dialog of glass. Escape is left to whoever opens it. */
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
  const { bg, border, text } = theme ?? PLAIN;
  return (
    <DialogFrame
      labelledBy={title ? titleId : undefined}
      leavesEscape
      dim={isDark ? 0.5 : 0.3}
      zIndex={LAYERS.modal}
      className={className}
      style={{
        maxWidth: DIALOG_WIDTHS[size],
        maxHeight: 'calc(90 * var(--vh))',
        background: bg.glass,
        borderColor: border.glass,
        // The dimmed page shines through grey under light glass.
        backdropFilter: isDark ? 'blur(20px)' : 'blur(20px) brightness(1.45)',
      }}
      onClose={onClose}
    >
      {title && (
        <div
          className={styles.bar}
          style={{
            background: bg.glassHover,
            borderColor: border.glassLight,
            color: text.primary,
          }}
        >
          <DialogHeader titleId={titleId} title={title} onClose={onClose} />
        </div>
      )}
      <div className={styles.body}>{children}</div>
    </DialogFrame>
  );
}

const PLAIN = {
  bg: { glass: 'rgba(241, 245, 249, 0.7)', glassHover: 'rgba(241, 245, 249, 0.85)' },
  border: { glass: 'rgba(203, 213, 225, 0.3)', glassLight: 'rgba(203, 213, 225, 0.2)' },
  text: { primary: '#0a0a0a' },
};
