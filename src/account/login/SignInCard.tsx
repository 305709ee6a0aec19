import { Mail } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import { isInAppBrowser } from '../../backend/acquisition';
import { type SignInResult, useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { HAY_GOOGLE } from '../../platform/deployment';
import { IS_NATIVE_IOS, isIPadApp } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { textoDeFallo } from '../../ui/textoDeError';
import { conDestino, destinoDeConector } from '../destination';
import { AvisoNavegadorInterno } from '../entry/AvisoNavegadorInterno';
import { Banner } from '../entry/Banner';
import card from '../entry/card.module.css';
import { Heading } from '../entry/Heading';
import { AppleButton, GoogleButton, SeguiEnElNavegador } from '../entry/ProviderButtons';
import { empezarIngreso } from '../signInStart';
import { ConnectionSteps } from './ConnectionSteps';
import { CredentialsForm, type ModoDeIngreso } from './CredentialsForm';

interface SignInCardProps {
  destino: string | null;
  email: string;
  onEmail: (email: string) => void;
  password: string;
  onPassword: (password: string) => void;
  onSecondFactor: (ticket: string) => void;
  onLinkSent: () => void;
}

/** Every way in: password, link by mail, Google, and Apple in the iOS app. */
export function SignInCard(props: SignInCardProps) {
  const { destino, email, onEmail, password, onPassword, onSecondFactor, onLinkSent } = props;
  const { loading, initializing, error, setError, login, sendMagicLink } = useAuth();
  const [modo, setModo] = useState<ModoDeIngreso>('password');
  const [sending, setSending] = useState(false);
  const [inBrowser, setInBrowser] = useState(false);

  const inIPadApp = isIPadApp();
  const conGoogle = HAY_GOOGLE && !isInAppBrowser();
  const conector = destinoDeConector(destino);
  // Where another way in comes first, the e-mail form waits behind a button.
  const compact = conector || inIPadApp;
  const [formOpen, setFormOpen] = useState(!compact);
  const hayOtras = conGoogle || IS_NATIVE_IOS || (modo === 'password' && !compact);
  const busy = (loading && !initializing) || sending;

  function switchTo(next: ModoDeIngreso) {
    setModo(next);
    setError(null);
  }

  function toggleForm() {
    setFormOpen(!formOpen);
    switchTo('password');
  }

  function follow({ mfaRequired, ticket, enElNavegador = false }: SignInResult) {
    setInBrowser(enElNavegador);
    if (!mfaRequired || !ticket) return;
    setError(null);
    onSecondFactor(ticket);
  }

  async function submit() {
    empezarIngreso();
    if (modo === 'password') return follow(await login(email, password, true));
    setSending(true);
    const { success } = await sendMagicLink(email);
    setSending(false);
    if (success) onLinkSent();
  }

  const provider = { busy, before: empezarIngreso, onResult: follow };

  return (
    <>
      <Heading {...headingFor(modo, conector)} />
      {conector && modo === 'password' && <ConnectionSteps />}
      <div className={card.body}>
        <Banner>{error && textoDeFallo(error)}</Banner>
        {formOpen && (
          <CredentialsForm
            key={modo}
            modo={modo}
            email={email}
            onEmail={onEmail}
            password={password}
            onPassword={onPassword}
            busy={busy}
            onForgotten={inIPadApp ? undefined : () => switchTo('magic')}
            onSubmit={submit}
          />
        )}
        {modo === 'magic' && (
          <Button variant="quiet" className={card.under} onClick={() => switchTo('password')}>
            {traducir('← Volver a entrar con contraseña')}
          </Button>
        )}
        {formOpen && hayOtras && <p className={card.divider}>{traducir('o seguí con')}</p>}
        <div className={card.stack}>
          {inIPadApp && <AppleButton {...provider} />}
          <div className={card.row}>
            {conGoogle && <GoogleButton {...provider} destino={destino} short={!compact} />}
            {modo === 'password' && !compact && (
              <Button
                size="lg"
                icon={<Mail size={17} aria-hidden="true" />}
                disabled={busy}
                onClick={() => switchTo('magic')}
              >
                {traducir('Magic Link')}
              </Button>
            )}
          </div>
          {inBrowser && <SeguiEnElNavegador />}
          <AvisoNavegadorInterno
            texto="var(--text-primary)"
            texto2="var(--text-secondary)"
            acento="var(--blue)"
            borde="var(--border-secondary)"
          />
          {conector && !formOpen && (
            <Link className={card.buttonLink} to={conDestino('/signup', destino)}>
              {traducir('Crear cuenta gratis con tu email')}
            </Link>
          )}
          {IS_NATIVE_IOS && !inIPadApp && <AppleButton {...provider} />}
          {compact && (
            <Button variant="quiet" size="lg" onClick={toggleForm}>
              {toggleLabel(formOpen, conector)}
            </Button>
          )}
        </div>
      </div>
      {(formOpen || !conector) && (
        <p className={card.footer}>
          {traducir('¿No tenés cuenta?')}{' '}
          <Link className={card.link} to={conDestino('/signup', destino)}>
            {traducir('Creá una')}
          </Link>
        </p>
      )}
    </>
  );
}

function headingFor(modo: ModoDeIngreso, conector: boolean) {
  if (modo === 'magic') {
    return {
      titulo: traducir('Magic Link'),
      linea: traducir('Te mandamos un link para entrar, a tu mail'),
    };
  }
  if (conector) {
    return {
      titulo: traducir('Conectá Quorvanelle'),
      linea: traducir(
        'Entrá o creá tu cuenta gratis. Después autorizás el acceso y volvés a tu chat.',
      ),
    };
  }
  return {
    titulo: traducir('Iniciar sesión'),
    linea: traducir('Entrá a tu cuenta de Quorvanelle'),
  };
}

function toggleLabel(formOpen: boolean, conector: boolean): string {
  if (formOpen) return traducir('← Volver');
  return conector ? traducir('Ya tengo cuenta con email') : traducir('Entrá con tu email');
}
