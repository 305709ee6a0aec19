import { useState } from 'react';
import { useLocation, useSearchParams } from 'react-router';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { CodeForm } from './confirm/CodeForm';
import { Confirmed } from './confirm/Confirmed';
import { ResendMail } from './confirm/ResendMail';
import { useConfirmation } from './confirm/useConfirmation';
import { Waiting } from './confirm/Waiting';
import card from './entry/card.module.css';
import { EntryFrame } from './entry/EntryFrame';
import { Heading } from './entry/Heading';
import { bienvenidaDeConfirmacion } from './entry/welcomes';
import { useEsperaDeConfirmacion } from './useEsperaDeConfirmacion';

/** Both ends of a sign-up's confirmation: the tab that waits for it, and the one of the mail's link. */
export function ConfirmEmailPage() {
  const { search } = useLocation();
  return <Confirmation key={search} />;
}

function Confirmation() {
  const { loading, initializing } = useAuth();
  const { state } = useLocation();
  const [query] = useSearchParams();
  const tokenOfLink = query.get('token') ?? '';
  const emailOfLink = query.get('email') ?? '';

  const [email, setEmail] = useState<string>(state?.email || emailOfLink);
  const [emailError, setEmailError] = useState<string>();
  const [code, setCode] = useState(tokenOfLink);
  const [linkFailed, setLinkFailed] = useState(false);
  const [pasting, setPasting] = useState(false);

  const cameFromLink = Boolean(tokenOfLink && emailOfLink);
  const espera = useEsperaDeConfirmacion(cameFromLink ? null : email);
  const { ending, confirm } = useConfirmation();
  const busy = loading && !initializing;

  async function send() {
    espera?.detener();
    const confirmed = await confirm(email, code.trim(), Boolean(tokenOfLink));
    if (!confirmed && cameFromLink) setLinkFailed(true);
  }

  function chooseFace() {
    if (ending) return <Confirmed ending={ending} />;
    if (espera && !pasting) {
      return <Waiting email={email} espera={espera} onPasteCode={() => setPasting(true)} />;
    }
    return (
      <>
        <Heading
          titulo={traducir('Confirmar email')}
          linea={traducir('Confirmá tu email para terminar')}
        />
        <div className={card.body}>
          {cameFromLink && !linkFailed ? (
            <>
              <p className={card.address}>{email}</p>
              <Button variant="primary" size="lg" block busy={busy} onClick={send}>
                {busy ? traducir('Confirmando…') : traducir('Confirmar y entrar')}
              </Button>
            </>
          ) : (
            <CodeForm
              email={email}
              onEmail={(next) => {
                setEmail(next);
                setEmailError(undefined);
              }}
              emailError={emailError}
              code={code}
              onCode={setCode}
              linkFailed={linkFailed}
              onSubmit={send}
            />
          )}
        </div>
      </>
    );
  }

  return (
    <EntryFrame bienvenida={bienvenidaDeConfirmacion()}>
      {chooseFace()}
      {!ending && (
        <ResendMail email={email} onMissingEmail={() => setEmailError('Email is required')} />
      )}
    </EntryFrame>
  );
}
