import { useEffect, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { useAuth } from '../backend/session';
import { aceptarTerminos, terminosRequeridos } from '../backend/terms';
import { traducir } from '../i18n';
import { copyText } from '../platform/copyText';
import { Button } from '../ui/Button';
import { classes } from '../ui/classes';
import { CasillaDeTerminos } from './CasillaDeTerminos';
import styles from './consent/Consent.module.css';
import { Receiver } from './consent/Receiver';
import { StarterMessage } from './consent/StarterMessage';
import { useAuthorization } from './consent/useAuthorization';
import { useNewAccount } from './consent/useNewAccount';
import { Banner } from './entry/Banner';
import card from './entry/card.module.css';
import { EntryFrame } from './entry/EntryFrame';
import { Heading } from './entry/Heading';
import { bienvenidaDeConector } from './entry/welcomes';

/** An outside AI client asks for the person's account; they say yes or no. */
export function OAuthConsentPage() {
  const [search] = useSearchParams();
  return (
    <EntryFrame bienvenida={bienvenidaDeConector()}>
      {search.has('olvidada') ? (
        <ForgottenConnection />
      ) : (
        <Consent authorizationId={search.get('authorization_id')} />
      )}
    </EntryFrame>
  );
}

/** The program comes with a registration that is gone, and would for ever. */
function ForgottenConnection() {
  return (
    <>
      <Heading titulo={traducir('No se pudo continuar')} />
      <div className={card.body}>
        <Banner>
          {traducir(
            'Esta conexión ya no existe. Quitala en la aplicación de la que venís y agregala de nuevo.',
          )}
        </Banner>
      </div>
    </>
  );
}

function Consent({ authorizationId }: { authorizationId: string | null }) {
  const { user } = useAuth();
  const { details, error, busy, decide } = useAuthorization(authorizationId);
  const terms = useTerms(user?.id);
  const isNewAccount = useNewAccount(user?.id);
  const [copied, setCopied] = useState(false);
  const [preparing, setPreparing] = useState(false);

  if (error) {
    return (
      <>
        <Heading titulo={traducir('No se pudo continuar')} />
        <div className={card.body}>
          <Banner>{error}</Banner>
          <p className={card.line}>
            {traducir(
              'Si la autorización venció, volvé a Claude o ChatGPT y conectá Quorvanelle otra vez: tu cuenta ya está lista.',
            )}
          </p>
        </div>
      </>
    );
  }
  if (!details) return <Heading titulo={traducir('Cargando…')} />;

  const client = details.client.name || traducir('Una aplicación');
  const scopes = details.scope.split(/\s+/).filter(Boolean);
  const starter = traducir('Armá mi Quorvanelle: preguntame en qué estoy trabajando y anotalo.');

  async function copyStarter() {
    await copyText(starter).then(
      () => setCopied(true),
      () => {},
    );
  }

  async function approve() {
    setPreparing(true);
    const origen = `oauth_${(details?.client.name || 'cliente').toLowerCase()}`;
    const accepted = await terms.settle(origen);
    setPreparing(false);
    if (!accepted) return;
    if (isNewAccount) void copyStarter();
    await decide(true);
  }

  const deciding = busy || preparing;
  return (
    <>
      <Heading
        titulo={`${client} ${traducir('quiere conectarse')}`}
        linea={traducir('Va a acceder a tu workspace de quorvanelle con tus permisos')}
      />
      <p className={card.text}>
        {traducir(
          'Va a poder leer y modificar tus notas, documentos y tareas en tu nombre. Podés revocar el acceso en cualquier momento desde Configuración → MCP para LLMs externas.',
        )}
      </p>
      <Receiver address={details.redirect_uri} />
      {scopes.length > 0 && (
        <section className={styles.scopes}>
          <h2>{traducir('Permisos solicitados')}</h2>
          <ul>
            {scopes.map((scope) => (
              <li key={scope}>{scope}</li>
            ))}
          </ul>
        </section>
      )}
      {isNewAccount && (
        <StarterMessage client={client} message={starter} copied={copied} onCopy={copyStarter} />
      )}
      {terms.required && (
        <div className={styles.terms}>
          <CasillaDeTerminos
            checked={terms.checked}
            onChange={terms.check}
            disabled={deciding}
            error={terms.error}
          />
        </div>
      )}
      <div className={classes(card.body, card.row)}>
        <Button size="lg" disabled={deciding} onClick={() => decide(false)}>
          {traducir('Cancelar')}
        </Button>
        <Button size="lg" variant="primary" busy={deciding} onClick={approve}>
          {deciding ? traducir('Autorizando…') : traducir('Autorizar')}
        </Button>
      </div>
    </>
  );
}

/** Whether this account still has to accept the terms, and the box to do it. */
function useTerms(userId: string | undefined) {
  const [required, setRequired] = useState(false);
  const [checked, setChecked] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const question = useRef<Promise<boolean>>(Promise.resolve(false));

  useEffect(() => {
    if (!userId) return;
    let current = true;
    question.current = terminosRequeridos(userId);
    void question.current.then((answer) => current && setRequired(answer));
    return () => {
      current = false;
    };
  }, [userId]);

  /** Answers whether the person may go on; a press that comes before the server's answer waits for it. */
  async function settle(origen: string): Promise<boolean> {
    if (!(await question.current)) return true;
    if (!checked) {
      setError(
        traducir('Tenés que aceptar los Términos y la Política de privacidad para continuar.'),
      );
      return false;
    }
    if (!(await aceptarTerminos(userId, origen))) {
      setError(traducir('No se pudo guardar. Probá de nuevo.'));
      return false;
    }
    question.current = Promise.resolve(false);
    setRequired(false);
    return true;
  }

  function check(next: boolean) {
    setChecked(next);
    if (next) setError(null);
  }

  return { required, checked, error, check, settle };
}
