import { traducir } from '../../i18n';
import { accountsAfterMerge, type KnowledgeEntity } from '../../records/entity';

interface AccountsOfBothProps {
  /** The one that becomes a part of the other. */
  entity: KnowledgeEntity;
  other: KnowledgeEntity | null | undefined;
  className?: string | undefined;
}

/** Whoever has an account sees more where two become one, or less: says so before it is done. */
export function AccountsOfBoth({ entity, other, className }: AccountsOfBothProps) {
  if (!other) return null;
  const { sees, loses } = accountsAfterMerge(entity, other);
  const told = [
    sees && traducir('{{email}} va a ver las tareas y los documentos de las dos.', { email: sees }),
    loses && traducir('{{email}} deja de ver lo que veía por ser esa persona.', { email: loses }),
  ].filter(Boolean);
  return told.length > 0 && <span className={className}>{told.join(' ')}</span>;
}
