import { useState } from 'react';
import { type SignInResult, useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { guardarDestinoDeProveedor } from '../destination';
import { MarcaApple, MarcaGoogle } from './BrandMarks';
import card from './card.module.css';

interface ProviderButtonProps {
  busy: boolean;
  /** What the page settles first; it answers whether the person may go on. */
  before: () => boolean;
  onResult: (result: SignInResult) => void;
}

interface GoogleButtonProps extends ProviderButtonProps {
  destino: string | null;
  short?: boolean;
}

export function GoogleButton({ busy, before, onResult, destino, short }: GoogleButtonProps) {
  const { loginWithOAuth } = useAuth();

  async function enter() {
    if (!before()) return;
    guardarDestinoDeProveedor(destino);
    onResult(await loginWithOAuth('google'));
  }

  return (
    <Button size="lg" block icon={<MarcaGoogle />} disabled={busy} onClick={enter}>
      {short ? 'Google' : traducir('Continuar con Google')}
    </Button>
  );
}

/** Only the iOS app offers it. */
export function AppleButton({ busy, before, onResult }: ProviderButtonProps) {
  const { loginWithApple } = useAuth();
  const [connecting, setConnecting] = useState(false);

  async function enter() {
    if (!before()) return;
    setConnecting(true);
    const result = await loginWithApple();
    setConnecting(false);
    onResult(result);
  }

  return (
    <Button size="lg" block icon={<MarcaApple />} disabled={busy || connecting} onClick={enter}>
      {connecting ? traducir('Conectando…') : traducir('Continuar con Apple')}
    </Button>
  );
}

export function SeguiEnElNavegador() {
  return (
    <p className={card.note} role="status">
      {traducir('Seguí en el navegador que se abrió. Cuando termines, volvés acá solo.')}
    </p>
  );
}
