import { useState } from 'react';
import { deleteAccount } from '../../backend/calls/workspaces';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { textoDeError } from '../../ui/textoDeError';
import { useSignOut } from '../useSignOut';
import { reasonWithId } from './reasons';

export const CONFIRMATION_WORD = 'ELIMINAR';
export const STEPS = [traducir('Qué implica'), traducir('Motivo'), traducir('Confirmar')];

/** Lives as long as the screen that offers it: what was typed is there when it's opened again. */
export function useAccountDeletion() {
  const { getToken } = useAuth();
  const signOut = useSignOut();
  const [step, setStep] = useState(0);
  const [reasonId, setReasonId] = useState<string | null>(null);
  const [detail, setDetail] = useState('');
  const [word, setWord] = useState('');
  const [password, setPassword] = useState('');
  const [asksPassword, setAsksPassword] = useState(false);
  const [deleting, setDeleting] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const reason = reasonWithId(reasonId);

  const isReady = [
    true,
    reason !== undefined && (!reason.needsDetail || detail.trim() !== ''),
    word.trim().toUpperCase() === CONFIRMATION_WORD,
  ][step];

  function goTo(next: number) {
    setError(null);
    setStep(next);
  }

  async function advance() {
    if (!isReady || deleting) return;
    if (step < STEPS.length - 1) return goTo(step + 1);
    setDeleting(true);
    setError(null);
    try {
      await deleteAccount(
        {
          confirmation: CONFIRMATION_WORD,
          password: password || null,
          reason: reasonId ?? '',
          details: detail.trim() || null,
          platform: 'web',
        },
        getToken(),
      );
      signOut();
    } catch (failure) {
      explain(failure);
      setDeleting(false);
    }
  }

  function explain(failure: unknown) {
    const refusal = messageOf(failure);
    if (refusal.includes('PASSWORD_REQUIRED')) {
      setAsksPassword(true);
      setError(traducir('Ingresá tu contraseña para confirmar.'));
    } else if (refusal.includes('Contraseña incorrecta')) {
      setError(traducir('Contraseña incorrecta.'));
    } else {
      setError(textoDeError(failure, traducir('No se pudo completar. Probá de nuevo.')));
    }
  }

  return {
    step,
    reason,
    detail,
    word,
    password,
    asksPassword,
    deleting,
    error,
    isReady,
    setReasonId,
    setDetail,
    setWord,
    setPassword,
    advance,
    back: () => goTo(step - 1),
  };
}

export type AccountDeletion = ReturnType<typeof useAccountDeletion>;
