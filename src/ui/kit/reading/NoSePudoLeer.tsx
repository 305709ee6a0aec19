import { CloudOff, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../../../i18n';
import { textoDeError } from '../../textoDeError';
import { EstadoVacio } from '../EstadoVacio';
import styles from './NoSePudoLeer.module.css';

interface NoSePudoLeerProps {
  /** One sentence that says what is missing. */
  texto: string;
  /** The server's own reason stands in its place, where there is one. */
  error?: unknown;
  onReintentar?: (() => unknown) | undefined;
  /** In place of all that the screen would show, and not as a line above it. */
  grande?: boolean;
  /** Beside "Reintentar". */
  children?: ReactNode;
}

/** Says that something couldn't be read, which is not the same as empty, and offers to try again. */
export function NoSePudoLeer({
  texto,
  error,
  onReintentar,
  grande = false,
  children,
}: NoSePudoLeerProps) {
  const again = onReintentar && {
    label: traducir('Reintentar'),
    onClick: () => void onReintentar(),
  };
  if (grande) {
    const reason = textoDeError(error, traducir('Revisá tu conexión y probá de nuevo.'));
    return (
      <div role="alert" className={styles.whole}>
        <EstadoVacio
          icon={<CloudOff size={28} strokeWidth={1.5} aria-hidden="true" />}
          title={texto}
          subtitle={reason}
          accionSecundaria={again ?? null}
        />
      </div>
    );
  }
  return (
    <div role="alert" className={styles.line}>
      <TriangleAlert size={14} aria-hidden="true" />
      <span>{textoDeError(error, texto)}</span>
      {again && (
        <button type="button" onClick={again.onClick}>
          {again.label}
        </button>
      )}
      {children}
    </div>
  );
}
