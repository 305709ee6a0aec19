import type { Idioma } from '../../i18n';

/** Read aloud to learn a voice: the same in both languages. */
export const ENROLLMENT_SENTENCES: Record<Idioma, readonly string[]> = {
  es: [
    'Hoy arranco con los mails y después del almuerzo cierro el presupuesto del mes.',
    'Te mando el documento en un rato, así lo mirás tranquilo antes de la reunión.',
    '¿Sabés si el cliente ya aprobó la propuesta que le pasamos el martes pasado?',
    'Quedate tranquila, esta tarde llamo a Martina y le explico cómo vamos a seguir.',
    'El proyecto viene bien, solamente nos falta probar los pagos antes de publicarlo.',
  ],
  en: [
    "Today I'm starting with my emails, and after lunch I'll finish this month's budget.",
    "I'll send you the document soon, so you can read it calmly before the meeting.",
    'Do you know if the client has approved the proposal we sent them last Tuesday?',
    "Don't worry, I'll call Martina this afternoon and explain to her how we'll go on.",
    'The project is going well, we just need to test the payments before publishing it.',
  ],
};
