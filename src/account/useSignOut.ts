import { startTransition } from 'react';
import { useNavigate } from 'react-router';
import { useAuth } from '../backend/session';
import { flushTypedTexts, isAnyTextUnsaved } from '../backend/typedText';
import { isAnyChangeLeft } from '../editor/together/leftChanges';
import { traducir } from '../i18n';
import { wouldLoseWords } from '../platform/recordingGuard';

/** Signs the person out and leads to the sign-in page. */
export function useSignOut(): () => void {
  const { logout } = useAuth();
  const navigate = useNavigate();
  return () =>
    // In one step, or the page, without a session, would ask to be led back to after the sign-in.
    startTransition(() => {
      logout();
      navigate('/login', { replace: true });
    });
}

/** The same for a button: asks first where something would be lost. */
export function useAskedSignOut(): () => Promise<void> {
  const signOut = useSignOut();
  return async () => {
    const question = await questionBefore();
    if (!question || window.confirm(traducir(question))) signOut();
  };
}

const SAVING_MS = 2_500;

async function questionBefore(): Promise<string | null> {
  if (await wouldLoseWords()) {
    return 'Hay audio de una reunión que todavía no se pasó a texto, y se pierde si cerrás la sesión. ¿Cerrarla igual?';
  }
  // With a connection there is nothing to ask.
  await Promise.race([flushTypedTexts(), new Promise((resolve) => setTimeout(resolve, SAVING_MS))]);
  const isUnsaved = (await isAnyTextUnsaved()) || (await isAnyChangeLeft());
  return isUnsaved
    ? 'Hay texto que escribiste y todavía no se guardó, y se puede perder si cerrás la sesión. ¿Cerrarla igual?'
    : null;
}
