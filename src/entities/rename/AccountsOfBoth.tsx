import { traducir } from '../../i18n';
import { type KnowledgeEntity, seenAfterMerge } from '../../records/entity';

interface AccountsOfBothProps {
  /** The one that becomes a part of the other. */
  entity: KnowledgeEntity;
  other: KnowledgeEntity | null | undefined;
  className?: string | undefined;
}

/** Others see more where two become one, or less: says so before it is done. */
export function AccountsOfBoth({ entity, other, className }: AccountsOfBothProps) {
  if (!other) return null;
  const told = seenByOthers(seenAfterMerge(entity, other));
  return told && <span className={className}>{told}</span>;
}

interface Seen {
  sees: string | null | undefined;
  loses?: string | null;
  guests: readonly string[] | undefined;
}

export const seenByOthers = ({ sees, loses, guests }: Seen): string =>
  [
    sees && traducir('{{email}} va a ver las tareas y los documentos de las dos.', { email: sees }),
    loses && traducir('{{email}} deja de ver lo que veía por ser esa persona.', { email: loses }),
    guests &&
      guests.length > 0 &&
      traducir('Por un tablero compartido van a ver las tareas de las dos: {{quienes}}.', {
        quienes: guests.join(', '),
      }),
  ]
    .filter(Boolean)
    .join(' ');
