import { useEffect, useState } from 'react';
import { useLocation, useNavigate, useSearchParams } from 'react-router';
import { useAuth } from '../backend/session';
import { WEB_VERSION } from '../platform/build';
import { desktopBridge } from '../platform/desktopBridge';
import { destinoDeConector, destinoPedido, WORKSPACE } from './destination';
import { EntryFrame } from './entry/EntryFrame';
import { bienvenidaComun, bienvenidaDeConector } from './entry/welcomes';
import styles from './LoginPage.module.css';
import { InstallOffers } from './login/InstallOffers';
import { LinkSent } from './login/LinkSent';
import { SecondFactorStep } from './login/SecondFactorStep';
import { SignInCard } from './login/SignInCard';

/** A sign-in that comes back asking for the second factor opens this page anew, with its ticket. */
export function LoginPage() {
  const { key } = useLocation();
  return <SignIn key={key} />;
}

function SignIn() {
  const { isAuthenticated, loading, setError } = useAuth();
  const navigate = useNavigate();
  const { state } = useLocation();
  const [search] = useSearchParams();
  const destino = destinoPedido(search);
  const conector = destinoDeConector(destino);

  const [ticket, setTicket] = useState<string | null>(state?.mfaTicket ?? null);
  // Both are still there for whoever comes back from the second factor.
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  const [linkSent, setLinkSent] = useState(false);

  useEffect(() => {
    if (!loading && isAuthenticated) navigate(destino ?? WORKSPACE, { replace: true });
  }, [loading, isAuthenticated, destino, navigate]);

  function showCard() {
    setTicket(null);
    setLinkSent(false);
    setError(null);
  }

  return (
    <EntryFrame
      bienvenida={conector ? bienvenidaDeConector() : bienvenidaComun()}
      ofertas={!conector && !isForAdministrators(destino) && <InstallOffers />}
    >
      {linkSent ? (
        <LinkSent email={email} onBack={showCard} />
      ) : ticket ? (
        <SecondFactorStep ticket={ticket} onBack={showCard} />
      ) : (
        <SignInCard
          destino={destino}
          email={email}
          onEmail={setEmail}
          password={password}
          onPassword={setPassword}
          onSecondFactor={setTicket}
          onLinkSent={() => setLinkSent(true)}
        />
      )}
      <HostVersion />
    </EntryFrame>
  );
}

/** Their console has no use for installers. */
function isForAdministrators(destino: string | null): boolean {
  return ['/monitor', '/analytics'].includes(destino?.split('?')[0] ?? '');
}

function HostVersion() {
  const version = desktopBridge()?.appVersion;
  if (!version) return null;
  return <small className={styles.version}>{`${version} · web v${WEB_VERSION}`}</small>;
}
