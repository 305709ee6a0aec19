/*
 * Composes the texts for shared things, team invitations and atlas links in Spanish and English.
 * Each builder takes the names involved and passes both versions to `written`, which answers a
 * function that waits for the reader's language. That way a sender can prepare the news before
 * choosing a language, and use its subject and lines for a notification as well as for a letter.
 */
import type { Recurso } from '../../src/records/sharing';
import type { Letter, MailLanguage } from '../mail/letters';

/** What people hear by mail of what others share. `from` is what the sharer calls themselves. */
export type News = (language: MailLanguage) => Letter;

/**
 * The article is part of each text, since it goes straight into a sentence. The `Record` types
 * demand an entry for each language and each kind.
 */
const thing: Record<MailLanguage, Record<Recurso, string>> = {
  es: { document: 'un documento', meeting: 'un recap', board: 'un tablero' },
  en: { document: 'a document', meeting: 'a recap', board: 'a board' },
};

/**
 * The builders can't set `note` themselves: the type leaves it out, and it is added here so that
 * all letters close alike.
 */
const written = (texts: Record<MailLanguage, Omit<Letter, 'note'>>): News => {
  const notes = {
    es: 'Estos mails se apagan en los ajustes de notificaciones.',
    en: 'You can switch these emails off in the notification settings.',
  };
  return (language) => ({ ...texts[language], note: notes[language] });
};

/**
 * A thing may have no name. With «Plan» the subject names it and the line reads `un documento:
 * «Plan».`; with an empty name the subject says `un documento`, and `name && …` adds nothing
 * before the full stop.
 */
export const shared = (from: string, recurso: Recurso, name: string): News =>
  written({
    es: {
      subject: `${from} te compartió ${name ? `«${name}»` : thing.es[recurso]}`,
      lines: [
        `${from} te compartió ${thing.es[recurso]}${name && `: «${name}»`}.`,
        'Vos elegís en qué espacio tuyo aparece.',
      ],
      action: 'Verlo en Quorvanelle',
    },
    en: {
      subject: `${from} shared ${name ? `“${name}”` : thing.en[recurso]} with you`,
      lines: [
        `${from} shared ${thing.en[recurso]} with you${name && `: “${name}”`}.`,
        'You choose in which workspace of yours it appears.',
      ],
      action: 'See it in Quorvanelle',
    },
  });

/** After many within an hour, one for all that follow. */
export const sharedMore = (from: string): News =>
  written({
    es: {
      subject: `${from} te compartió más cosas`,
      lines: ['Son varias en poco tiempo: te avisamos de las que siguen todas juntas.'],
      action: 'Ver qué hay para aceptar',
    },
    en: {
      subject: `${from} shared more with you`,
      lines: ['There were many in a short time, so this one tells you of all that follow.'],
      action: 'See what there is to accept',
    },
  });

export const joinedTeam = (from: string, team: string): News =>
  written({
    es: {
      subject: `${from} te sumó al team «${team}»`,
      lines: ['Lo que se comparta con el team te llega a vos también.'],
      action: 'Ver qué hay para aceptar',
    },
    en: {
      subject: `${from} added you to the team “${team}”`,
      lines: ['What is shared with the team reaches you too.'],
      action: 'See what there is to accept',
    },
  });

/**
 * `name` is what the person is called in the sharer's atlas, which may differ from what the reader
 * calls themselves.
 */
export const linkedPerson = (from: string, name: string): News =>
  written({
    es: {
      subject: `${from} te vinculó en su Atlas`,
      lines: [`Ahí sos «${name}». Si aceptás, ves las tareas y los documentos de esa persona.`],
      action: 'Aceptar o rechazar',
    },
    en: {
      subject: `${from} linked you in their Atlas`,
      lines: [`There you are “${name}”. If you accept, you see that person's tasks and documents.`],
      action: 'Accept or decline',
    },
  });
