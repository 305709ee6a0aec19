import { type KeyboardEvent, type ReactNode, type RefObject, useRef } from 'react';
import { indexByKey } from '../../ui/arrowKeys';
import { useDialogFocus } from '../../ui/dialogFocus';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { type OpcionesFlotantes, usePosicionFlotante } from '../../ui/posicionFlotante';
import { useBothRefs } from '../../ui/useBothRefs';
import styles from './Popover.module.css';
import { useBoxOf } from './useBoxOf';

interface PopoverProps extends OpcionesFlotantes {
  /** The button that opens it, and closes it too. */
  trigger: RefObject<HTMLElement | null>;
  label: string;
  width: number;
  zIndex: number;
  onClose: () => void;
  children: ReactNode;
}

/** A panel of buttons next to the one that opened it. */
export function Popover({
  trigger,
  label,
  width,
  zIndex,
  onClose,
  children,
  ...options
}: PopoverProps) {
  const panel = useRef<HTMLDivElement>(null);
  const [place, style] = usePosicionFlotante(useBoxOf(trigger), options);
  const attach = useBothRefs(panel, place);
  useOverlay({ inside: [panel, trigger], press: 'pass', onClose });
  useDialogFocus(panel);

  const onKeyDown = (event: KeyboardEvent) => {
    const buttons = [...(panel.current?.querySelectorAll<HTMLElement>('button:enabled') ?? [])];
    const at = buttons.findIndex((button) => button.matches(':focus'));
    const next = indexByKey(event.key, at, buttons.length);
    if (next === null) return;
    event.preventDefault();
    buttons[next]?.focus();
  };
  return (
    <Portal>
      <div
        ref={attach}
        role="dialog"
        aria-label={label}
        tabIndex={-1}
        className={styles.panel}
        style={{ ...style, width, zIndex }}
        onKeyDown={onKeyDown}
      >
        {children}
      </div>
    </Portal>
  );
}
