/*
 * Offers a connection code to be copied by hand, in three stages: a link, a panel with a button,
 * and the code itself. The code comes from makeCode of usePairing and is kept only in this
 * component's state, so unmounting loses it. The error is not its own: it belongs to the pairing
 * hook, which also sets it when connecting directly fails.
 */
import { ArrowRight } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { BotonCopiar } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import styles from './extension.module.css';
import type { Paired, usePairing } from './usePairing';

export const WHERE_CLIPS_GO = traducir(
  'Los clips van a caer en este workspace. Podés revocar el acceso cuando quieras desde Ajustes → Tokens.',
);

/**
 * Taking these from the hook's return type keeps the props in step with usePairing when its
 * signatures change.
 */
type ConnectionCodeProps = { workspace: Paired } & Pick<
  ReturnType<typeof usePairing>,
  'error' | 'setError' | 'makeCode'
>;

/** The same by hand, where the page and the extension don't find each other. */
export function ConnectionCode({ workspace, error, setError, makeCode }: ConnectionCodeProps) {
  const [isOpen, setOpen] = useState(false);
  const [code, setCode] = useState('');
  const [isBusy, setBusy] = useState(false);

  async function generate() {
    setBusy(true);
    setError('');
    try {
      // A code is set only once makeCode has succeeded; after a failure it stays empty, so the
      // button remains for another try.
      setCode(await makeCode());
    } catch (failure) {
      console.error('clipper token:', failure);
      setError(textoDeError(failure, traducir('No se pudo generar el código')));
    }
    setBusy(false);
  }

  // Built ahead of both returns, so that a failure of the direct connection is seen even while
  // this panel is closed.
  const failure = error && (
    <p role="alert" className={styles.error}>
      {error}
    </p>
  );
  if (!isOpen) {
    return (
      <>
        {failure}
        <button type="button" className={styles.link} onClick={() => setOpen(true)}>
          {traducir('¿No te aparece el botón? Conectar con un código')}
        </button>
      </>
    );
  }
  return (
    <section className={styles.panel}>
      <h3>
        {traducir('Código de conexión')}
        {workspace.name && (
          <>
            <ArrowRight size={12} aria-hidden="true" /> {workspace.name}
          </>
        )}
      </h3>
      {code ? (
        <>
          <code className={styles.code}>{code}</code>
          <div className={styles.row}>
            <BotonCopiar texto={code} titulo={traducir('Copiar código')} />
            <p>{traducir('Pegalo en el popup de la extensión. Se muestra una sola vez.')}</p>
          </div>
        </>
      ) : (
        <>
          <Button busy={isBusy} disabled={!workspace.id} onClick={generate}>
            {traducir('Generar código')}
          </Button>
          <p>{WHERE_CLIPS_GO}</p>
        </>
      )}
      {failure}
    </section>
  );
}
