import { useEffect, useRef, useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { isInAppBrowser } from '../backend/acquisition';
import { trackFunnelEvent } from '../backend/analytics';
import { type SignInResult, useAuth } from '../backend/session';
import { guardarTerminosPendientes, TERMS_VERSION } from '../backend/terms';
import { traducir } from '../i18n';
import { HAY_GOOGLE } from '../platform/deployment';
import { IS_NATIVE_IOS } from '../platform/detect';
import {
  guardarRedireccionPostLogin,
  tomarRedireccionPostLogin,
} from '../platform/postAuthRedirect';
import { textoDeFallo } from '../ui/textoDeError';
import { conDestino, destinoPedido, secondFactorStep, WORKSPACE } from './destination';
import { AvisoNavegadorInterno } from './entry/AvisoNavegadorInterno';
import { Banner } from './entry/Banner';
import card from './entry/card.module.css';
import { EntryFrame } from './entry/EntryFrame';
import { Heading } from './entry/Heading';
import { AppleButton, GoogleButton, SeguiEnElNavegador } from './entry/ProviderButtons';
import { bienvenidaComun, bienvenidaConCuentaCreada } from './entry/welcomes';
import { guardarAltaPendiente } from './pendingSignup';
import { marcarIngresoEmpezado } from './signInStart';
import { AccountCreated } from './signup/AccountCreated';
import { signupReason } from './signup/reason';
import { type NewAccount, SignupForm } from './signup/SignupForm';

const DONE_FACE_MS = 2_000;

export function SignupPage() {
  const { signup, loading, initializing, isAuthenticated, error, setError } = useAuth();
  const navigate = useNavigate();
  const [search] = useSearchParams();
  const destino = destinoPedido(search);
  const conector = destino?.includes('/oauth/') ?? false;
  const busy = loading && !initializing;

  const [accepted, setAccepted] = useState(false);
  const [termsError, setTermsError] = useState<string | null>(null);
  const [createdFor, setCreatedFor] = useState<string | null>(null);
  const [inBrowser, setInBrowser] = useState(false);
  const [providerDone, setProviderDone] = useState(false);
  const started = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once a visit
  useEffect(() => trackFunnelEvent('signup_view', { conector }), []);

  useEffect(() => {
    if (!createdFor) return;
    const goOn = () => navigate('/confirm-email', { state: { email: createdFor } });
    const timer = setTimeout(goOn, DONE_FACE_MS);
    return () => clearTimeout(timer);
  }, [createdFor, navigate]);

  // In a browser the provider's page comes next; only the phone app is signed in at once.
  useEffect(() => {
    if (providerDone && isAuthenticated) navigate(destino ?? WORKSPACE);
  }, [providerDone, isAuthenticated, destino, navigate]);

  function onEdit() {
    setError(null);
    if (!started.current) trackFunnelEvent('signup_start', { conector });
    started.current = true;
  }

  function requireTerms() {
    if (accepted) return true;
    setTermsError(
      traducir('Tenés que aceptar los Términos y la Política de privacidad para crear la cuenta.'),
    );
    return false;
  }

  async function create({ name, email, password }: NewAccount) {
    marcarIngresoEmpezado();
    const result = await signup(email, password, name, TERMS_VERSION);
    if (!result.success) {
      trackFunnelEvent('signup_error', { method: 'email', motivo: signupReason(result) });
      return;
    }
    trackFunnelEvent('signup_submit', { method: 'email', conector });
    // Of somebody who signed up here before, nothing stays.
    tomarRedireccionPostLogin();
    guardarRedireccionPostLogin(destino);
    guardarAltaPendiente({ email, password, userId: result.userId, destino });
    setCreatedFor(email);
  }

  const withProvider = (method: 'google' | 'apple') => ({
    busy,
    before() {
      if (!requireTerms()) return false;
      marcarIngresoEmpezado();
      guardarTerminosPendientes(`signup_${method}`);
      trackFunnelEvent('signup_submit', { method, conector });
      return true;
    },
    onResult({ success, mfaRequired, ticket, enElNavegador = false }: SignInResult) {
      setInBrowser(enElNavegador);
      setProviderDone(success);
      if (!mfaRequired || !ticket) return;
      const { to, options } = secondFactorStep(ticket, destino);
      navigate(to, options);
    },
  });

  if (createdFor) {
    return (
      <EntryFrame bienvenida={bienvenidaConCuentaCreada()}>
        <AccountCreated email={createdFor} />
      </EntryFrame>
    );
  }

  return (
    <EntryFrame bienvenida={bienvenidaComun()}>
      <Heading titulo={traducir('Crear cuenta')} linea={traducir('Gratis, en un minuto')} />
      <div className={card.body}>
        <Banner>{error && textoDeFallo(error)}</Banner>
        <SignupForm
          initialEmail={search.get('email') ?? ''}
          busy={busy}
          terminos={{
            checked: accepted,
            error: termsError,
            onChange(checked) {
              setAccepted(checked);
              setTermsError(null);
              onEdit();
            },
          }}
          onEdit={onEdit}
          requireTerms={requireTerms}
          onRefused={() =>
            trackFunnelEvent('signup_error', { method: 'email', motivo: 'validacion' })
          }
          onSubmit={create}
        />
        {HAY_GOOGLE && !isInAppBrowser() && (
          <>
            <p className={card.divider}>{traducir('o creala con')}</p>
            <GoogleButton {...withProvider('google')} destino={destino} />
          </>
        )}
        <AvisoNavegadorInterno
          texto="var(--text-primary)"
          texto2="var(--text-secondary)"
          acento="var(--blue)"
          borde="var(--border-secondary)"
          style={{ marginTop: 24 }}
        />
        {inBrowser && <SeguiEnElNavegador />}
        {IS_NATIVE_IOS && <AppleButton {...withProvider('apple')} />}
      </div>
      <p className={card.footer}>
        {traducir('¿Ya tenés cuenta?')}{' '}
        <Link className={card.link} to={conDestino('/login', destino)}>
          {traducir('Entrá')}
        </Link>
      </p>
    </EntryFrame>
  );
}
