import { escaparAtributo } from '../../src/records/html';
import type { Mail } from './mailer';

export type MailLanguage = 'es' | 'en';

/** The first known one of a language, or of a browser's list of them. */
export function mailLanguage(languages: string | null | undefined): MailLanguage {
  const known = /(?:^|,)\s*(es|en)\b/i.exec(languages ?? '')?.[1]?.toLowerCase();
  return known === 'en' ? 'en' : 'es';
}

export interface Letter {
  subject: string;
  lines: string[];
  /** The text of the one link. */
  action: string;
  /** What to do when one didn't ask for it. */
  note: string;
}

const confirmation: Record<MailLanguage, Letter> = {
  es: {
    subject: 'Confirmá tu cuenta de Quorvanelle',
    lines: ['¡Hola!', 'Falta un paso: confirmá que este email es tuyo.'],
    action: 'Confirmar mi email',
    note: 'Si no creaste una cuenta, podés ignorar este mail.',
  },
  en: {
    subject: 'Confirm your Quorvanelle account',
    lines: ['Hello!', 'One step left: confirm that this email address is yours.'],
    action: 'Confirm my email',
    note: "If you didn't create an account, you can ignore this email.",
  },
};

const signInLink: Record<MailLanguage, Letter> = {
  es: {
    subject: 'Tu link para entrar a Quorvanelle',
    lines: ['¡Hola!', 'Con este link entrás sin contraseña. Sirve una vez, durante una hora.'],
    action: 'Entrar a Quorvanelle',
    note: 'Si no lo pediste, podés ignorar este mail: nadie entra sin el link.',
  },
  en: {
    subject: 'Your link to sign in to Quorvanelle',
    lines: ['Hello!', 'This link signs you in without a password. It works once, for one hour.'],
    action: 'Sign in to Quorvanelle',
    note: "If you didn't ask for it, you can ignore this email: nobody gets in without the link.",
  },
};

export function confirmationMail(to: string, language: MailLanguage, link: string): Mail {
  return letter(to, confirmation[language], link);
}

export function signInLinkMail(to: string, language: MailLanguage, link: string): Mail {
  return letter(to, signInLink[language], link);
}

export function letter(to: string, { subject, lines, action, note }: Letter, link: string): Mail {
  const paragraphs = lines.map((line) => `<p>${escaparAtributo(line)}</p>`).join('\n');
  return {
    to,
    subject,
    text: [...lines, `${action}:\n${link}`, note].join('\n\n'),
    html: `<div style="font:16px/1.5 system-ui,sans-serif;color:#1e293b;max-width:32em">
${paragraphs}
<p style="margin:24px 0"><a href="${escaparAtributo(link)}" style="background:#1c82ff;color:#fff;padding:12px 20px;border-radius:8px;text-decoration:none">${escaparAtributo(action)}</a></p>
<p style="color:#64748b;font-size:14px">${escaparAtributo(note)}</p>
</div>`,
  };
}
