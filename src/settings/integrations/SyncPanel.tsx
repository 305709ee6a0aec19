/*
 * Draws the panel where a workspace is linked to one outside tool and its accounts are kept in
 * step. The state and the actions come from useSincronizacion, and the wording comes from TEXTOS
 * under the same tool. What shows depends on the accounts: with none, once loading is over, one
 * large button offers to connect; with at least one, each gets its own CuentaConectada, the header
 * gains a button that syncs at once, and a quiet button below adds another account. A message and
 * an error can stand side by side, since a round may partly succeed.
 */
import { ArrowLeft, RefreshCw } from 'lucide-react';
import { MarcaDeHerramienta } from '../../entities/MarcaDeHerramienta';
import { traducir } from '../../i18n';
import type { Herramienta } from '../../records/task';
import { Button, IconButton } from '../../ui/Button';
import { CuentaConectada } from './CuentaConectada';
import styles from './integrations.module.css';
import { TEXTOS } from './texts';
import { useSincronizacion } from './useSincronizacion';

interface SyncPanelProps {
  /**
   * Picks both the texts and the connection that the hook works on, so the two can't disagree
   * within one panel.
   */
  herramienta: Herramienta;
  workspaceId: string;
  onVolver: () => void;
}

/** Connects a workspace to ClickUp or Jira, and steers what they exchange. */
export function SyncPanel({ herramienta, workspaceId, onVolver }: SyncPanelProps) {
  // Held as one object because each CuentaConectada receives it whole: the header and the account
  // rows thus act on the same state, not on copies of their own.
  const sync = useSincronizacion(herramienta, workspaceId);
  // While cargando is true an empty list means only that nothing has arrived yet, so the
  // first-time view waits for it to turn false. Accounts that are already there stay visible
  // beside the loading note.
  const { cuentas, cargando, conectando, sincronizando, error, mensaje } = sync;
  // Holds the words that differ between tools, such as the title and both connect buttons; wording
  // that they share goes through traducir below.
  const texts = TEXTOS[herramienta];
  return (
    <>
      <header className={styles.head}>
        <IconButton size="sm" label={traducir('Volver')} onClick={onVolver}>
          <ArrowLeft size={16} />
        </IconButton>
        <MarcaDeHerramienta herramienta={herramienta} size={18} />
        <h3>{texts.titulo}</h3>
        {cuentas.length > 0 && (
          <Button
            size="sm"
            busy={sincronizando}
            icon={<RefreshCw size={13} aria-hidden="true" />}
            onClick={sync.sincronizarAhora}
          >
            {traducir('Sincronizar ahora')}
          </Button>
        )}
      </header>
      {mensaje && (
        <p role="status" className={styles.done}>
          {mensaje}
        </p>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      {cargando && <p className={styles.note}>{traducir('Cargando…')}</p>}
      {!cargando && cuentas.length === 0 && (
        <div className={styles.first}>
          <Button block variant="primary" busy={conectando} onClick={sync.conectar}>
            {texts.conectar}
          </Button>
          <p className={styles.note}>{texts.alConectar}</p>
        </div>
      )}
      {cuentas.map((cuenta) => (
        <CuentaConectada key={cuenta.id} cuenta={cuenta} sync={sync} />
      ))}
      {cuentas.length > 0 && (
        <Button variant="quiet" size="sm" disabled={conectando} onClick={sync.conectar}>
          {conectando ? traducir('Esperando…') : texts.otra}
        </Button>
      )}
    </>
  );
}
