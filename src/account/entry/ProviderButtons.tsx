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

export function GoogleButton({ destino, short, ...button }: GoogleButtonProps) {
  const { loginWithOAuth } = useAuth();
  const { enter, disabled } = useProvider(button, () => {
    guardarDestinoDeProveedor(destino);
    return loginWithOAuth('google');
  });

  return (
    <Button size="lg" block icon={<MarcaGoogle />} disabled={disabled} onClick={enter}>
      {short ? 'Google' : traducir('Continuar con Google')}
    </Button>
  );
}

/** Only the iOS app offers it. */
export function AppleButton(button: ProviderButtonProps) {
  const { loginWithApple } = useAuth();
  const { enter, disabled, connecting } = useProvider(button, loginWithApple);

  return (
    <Button size="lg" block icon={<MarcaApple />} disabled={disabled} onClick={enter}>
      {connecting ? traducir('Conectando…') : traducir('Continuar con Apple')}
    </Button>
  );
}

/** One sign-in at a time: a second one would make the answer to the first worthless. */
function useProvider(
  { busy, before, onResult }: ProviderButtonProps,
  signIn: () => Promise<SignInResult>,
) {
  const [connecting, setConnecting] = useState(false);

  async function enter() {
    if (!before()) return;
    setConnecting(true);
    const result = await signIn();
    setConnecting(false);
    onResult(result);
  }

  return { enter, connecting, disabled: busy || connecting };
}

export function SeguiEnElNavegador() {
  return (
    <p className={card.note} role="status">
      {traducir('Seguí en el navegador que se abrió. Cuando termines, volvés acá solo.')}
    </p>
  );
}
