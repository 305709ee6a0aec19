/*
 * Shows how far the connection with the browser extension has come, and what can be done at that
 * point. Pairing calls usePairing once and spreads the result into Status and ConnectionCode, so
 * both work on the same state. Status picks its view from the hook's status: searching, missing,
 * connected, or ready to connect. Its buttons call conectarExtension, whose changes of status then
 * bring up the next view.
 */
import { Puzzle } from 'lucide-react';
import { traducir } from '../../i18n';
import { CLIPPER_STORE_URL } from '../../platform/deployment';
import { direccionSegura } from '../../platform/safeAddress';
import { Button } from '../../ui/Button';
import { PildoraVerde } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { ConnectionCode, WHERE_CLIPS_GO } from './ConnectionCode';
import styles from './extension.module.css';
import { type Paired, usePairing } from './usePairing';

/** How the browser extension gets to save pages to a workspace. Nothing is handed out without a press. */
export function Pairing({ workspace }: { workspace: Paired }) {
  // A second call in one of the children would run its own search and hold its own error. Status
  // doesn't draw the error; ConnectionCode does, for both ways of connecting.
  const pairing = usePairing(workspace);
  return (
    <div className={styles.pairing}>
      <Status workspace={workspace} {...pairing} />
      <ConnectionCode workspace={workspace} {...pairing} />
    </div>
  );
}

/**
 * The whole result of the hook, since the views differ in which parts they need.
 */
type StatusProps = { workspace: Paired } & ReturnType<typeof usePairing>;

function Status({ workspace, ...pairing }: StatusProps) {
  const { status, connectedTo, conectarExtension } = pairing;
  const { name } = workspace;
  switch (status) {
    case 'checking':
      return (
        <p className={styles.waiting} role="status">
          <Spinner size="sm" /> {traducir('Buscando la extensión…')}
        </p>
      );
    // The search may still be running here: the hook changes the status by itself once the
    // extension answers, without a press.
    case 'missing':
      return <Missing hasHint={pairing.hasHint} />;
    // The offer to switch compares names, because a name is all the extension tells about its
    // workspace. Connected to "Norte" with "Sur" open, it offers "Sur"; with either name empty
    // there is no offer.
    case 'connected':
      return (
        <>
          <PildoraVerde
            text={
              connectedTo
                ? traducir('Conectada a {{ws}}', { ws: connectedTo })
                : traducir('Extensión conectada')
            }
          />
          <p>
            {traducir(
              'Listo. Guardá cualquier página con el ícono de la extensión, con ⌘⇧S, o con el clic derecho.',
            )}
          </p>
          {connectedTo && name && connectedTo !== name && (
            <button type="button" className={styles.link} onClick={conectarExtension}>
              {traducir('Conectar con {{ws}} en su lugar', { ws: name })}
            </button>
          )}
        </>
      );
    // Covers both 'installed' and 'connecting', so the button stays in place and only turns busy.
    // connectedTo is filled here when a switch is under way or has failed: going from "Norte" to
    // "Sur" it still says "Norte", and the text warns that this connection gets replaced.
    default:
      return (
        <>
          <PildoraVerde text={traducir('Extensión instalada')} />
          <Button
            block
            variant="primary"
            busy={status === 'connecting'}
            disabled={!workspace.id}
            onClick={conectarExtension}
          >
            {name
              ? traducir('Conectar con {{ws}}', { ws: name })
              : traducir('Conectar con este workspace')}
          </Button>
          <p>
            {connectedTo ? (
              <>
                {traducir('La extensión ya estaba conectada a')} <b>{connectedTo}</b>
                {'. '}
                {traducir('Conectarla de nuevo reemplaza esa conexión.')}
              </>
            ) : (
              WHERE_CLIPS_GO
            )}
          </p>
        </>
      );
  }
}

function Missing({ hasHint }: { hasHint: boolean }) {
  // Without a usable store address the link is left out, and the waiting text doesn't speak of a
  // store tab. The longer hint goes before both texts once hasHint is set.
  const store = direccionSegura(CLIPPER_STORE_URL);
  return (
    <>
      {store && (
        <a className={styles.install} href={store} target="_blank" rel="noopener noreferrer">
          <Puzzle size={15} aria-hidden="true" /> {traducir('Instalar en Chrome')}
        </a>
      )}
      <p className={styles.waiting} role="status">
        <Spinner size="sm" />
        {hasHint
          ? traducir(
              'Seguimos buscándola. Si ya la instalaste, recargá esta página; si la tenías de antes, actualizala en chrome://extensions.',
            )
          : store
            ? traducir(
                'Se abre la Chrome Web Store en otra pestaña. Volvé acá cuando la agregues: esta ventana sigue sola.',
              )
            : traducir(
                'Todavía no la encontramos en este navegador. Cuando la agregues, esta ventana sigue sola.',
              )}
      </p>
    </>
  );
}
