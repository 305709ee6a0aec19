/*
 * Shows a token beside a button that copies it, as a status that screen readers announce; the
 * callers decide when it appears.
 */
import { BotonCopiar } from '../../ui/kit';
import styles from './Mcp.module.css';

/** A token while it can be read. */
export function TokenNuevo({ titulo, token }: { titulo: string; token: string }) {
  return (
    <div role="status" className={styles.fresh}>
      <p>{titulo}</p>
      <div className={styles.secret}>
        <code>{token}</code>
        <BotonCopiar texto={token} />
      </div>
    </div>
  );
}
