import { type ReactNode, useId } from 'react';
import { useIsServerAwaited } from '../../../backend/untilAnswered';
import { traducir } from '../../../i18n';
import { BotonesDeConfirmacion } from '../../BotonesDeConfirmacion';
import { Button } from '../../Button';
import { DialogFrame } from '../../DialogFrame';
import type { Icono } from '../menu/types';
import { DialogHeader } from './DialogHeader';
import styles from './MarcoDeModal.module.css';
import { DIALOG_WIDTHS } from './widths';

export interface PieDeModal {
  /** With it the foot has two buttons, without it one that closes. */
  onConfirmar?: () => void;
  confirmar?: string;
  icono?: ReactNode;
  /** The keys that confirm from a field, too. */
  teclas?: string | undefined;
  cancelar?: string;
  deshabilitado?: boolean;
  /** Something runs, and the dialog can't be closed meanwhile, unless that waits for the server. */
  cargando?: boolean;
  secundario?: ReactNode;
  /** A few words beside the button that closes. */
  nota?: ReactNode;
}

interface MarcoDeModalProps {
  abierto?: boolean;
  /** Without it the dialog can't be closed from here. */
  onCerrar?: () => void;
  Icono?: Icono;
  color?: string;
  titulo: ReactNode;
  bajada?: ReactNode;
  /** A size, or so many pixels. */
  ancho?: keyof typeof DIALOG_WIDTHS | number;
  /** A long dialog can also be closed at its top. */
  conCruz?: boolean;
  /** Something was written that closing would lose. Escape asks first, unless it `descartaConEscape`. */
  sinGuardar?: boolean;
  descartaConEscape?: boolean;
  pie?: PieDeModal;
  children?: ReactNode;
}

/** A plain dialog: a title, what it holds, and a row of buttons. */
export function MarcoDeModal({ abierto = true, ...dialog }: MarcoDeModalProps) {
  return abierto ? <Marco {...dialog} /> : null;
}

function Marco({
  onCerrar,
  Icono,
  color,
  titulo,
  bajada,
  ancho = 'md',
  conCruz = false,
  sinGuardar,
  descartaConEscape,
  pie,
  children,
}: Omit<MarcoDeModalProps, 'abierto'>) {
  const titleId = useId();
  const busy = pie?.cargando === true;
  // What waits for a server that is away goes on without the dialog.
  const isServerAwaited = useIsServerAwaited();
  const mayLeave = !busy || isServerAwaited;
  return (
    <DialogFrame
      labelledBy={titleId}
      busy={busy}
      unsaved={sinGuardar}
      dropsOnEscape={descartaConEscape}
      className={styles.dialog}
      style={{
        maxWidth: typeof ancho === 'number' ? ancho : (DIALOG_WIDTHS[ancho] ?? DIALOG_WIDTHS.md),
      }}
      onClose={() => mayLeave && onCerrar?.()}
    >
      <div className={styles.head}>
        <DialogHeader
          titleId={titleId}
          Icono={Icono}
          color={color}
          title={titulo}
          subtitle={bajada}
          onClose={conCruz && mayLeave ? onCerrar : undefined}
        />
      </div>
      <div className={styles.body}>{children}</div>
      {pie && (
        <footer className={styles.foot}>
          {pie.onConfirmar ? (
            <BotonesDeConfirmacion
              cancelLabel={busy && mayLeave ? traducir('Cerrar') : pie.cancelar}
              confirmLabel={pie.confirmar}
              confirmIcon={pie.icono}
              confirmKeys={pie.teclas}
              confirmDisabled={pie.deshabilitado}
              disabled={!mayLeave}
              loading={busy}
              secondaryButton={pie.secundario}
              onCancel={onCerrar}
              onConfirm={pie.onConfirmar}
            />
          ) : (
            <div className={styles.closing}>
              <p>{pie.nota}</p>
              <Button
                variant={pie.nota ? 'secondary' : 'quiet'}
                disabled={!onCerrar}
                onClick={onCerrar}
              >
                {pie.cancelar ?? traducir('Cerrar')}
              </Button>
            </div>
          )}
        </footer>
      )}
    </DialogFrame>
  );
}
