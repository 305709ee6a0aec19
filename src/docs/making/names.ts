import { traducir } from '../../i18n';

/** Such as "Untitled 09:05". */
export function nameOfNewDocument(now = new Date()): string {
  const time = now.toLocaleTimeString('es-ES', {
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  });
  return `Untitled ${time}`;
}

export const nameOfCopy = ({ name }: { name: string }): string =>
  `${name || traducir('Documento')} (copy)`;

/** Nobody has given it a name yet. */
export const isNameOfNew = (name: string): boolean => /^Untitled \d\d:\d\d$/.test(name);
