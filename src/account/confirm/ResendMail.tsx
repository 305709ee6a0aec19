import { useState } from 'react';
import { hasDesktopOAuth, isDesktopHandoff } from '../../backend/signIn/desktopApp';
import { resendConfirmationEmail } from '../../backend/signIn/requests';
import { traducir } from '../../i18n';
import { textoDeFallo } from '../../ui/textoDeError';
import { Banner } from '../entry/Banner';
import card from '../entry/card.module.css';
import { marcarIngresoEmpezado } from '../signInStart';

interface ResendMailProps {
  email: string;
  onMissingEmail: () => void;
}

export function ResendMail({ email, onMissingEmail }: ResendMailProps) {
  const [sending, setSending] = useState(false);
  const [result, setResult] = useState<{ success: boolean; text: string } | null>(null);

  async function resend() {
    if (!email) return onMissingEmail();
    setSending(true);
    setResult(null);
    marcarIngresoEmpezado();
    const forDesktopApp = hasDesktopOAuth() || isDesktopHandoff(location.search);
    const { success, error } = await resendConfirmationEmail(email, {
      app: forDesktopApp ? 'escritorio' : undefined,
    }).catch((thrown) => ({ success: false, error: String(thrown?.message ?? '') }));
    setSending(false);
    setResult({
      success,
      text: success ? 'Confirmation email sent! Check your inbox.' : failure(error),
    });
  }

  return (
    <footer className={card.footer}>
      <Banner success={result?.success}>{result?.text}</Banner>
      {traducir('¿No te llegó el mail?')}{' '}
      <button type="button" className={card.link} disabled={sending} onClick={resend}>
        {sending ? traducir('Enviando…') : traducir('Reenviar el mail')}
      </button>
    </footer>
  );
}

function failure(error?: string): string {
  return error ? `Error: ${textoDeFallo(error)}` : 'Failed to resend email';
}
