import { Check, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { RenameEntityDialog } from '../../entities/rename/RenameEntityDialog';
import { alRenombrar } from '../../entities/rename/renombrar';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { IconButton } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { useAtlasActions, useAtlasData } from '../contexts';
import styles from './EntityHeader.module.css';

interface RenameFieldProps {
  entity: KnowledgeEntity;
  onClose: () => void;
}

/** The new name, then what it changes. The rest goes on by itself: there may be a lot to rewrite. */
export function RenameField({ entity, onClose }: RenameFieldProps) {
  const { allEntities } = useAtlasData();
  const { onRename } = useAtlasActions();
  const { canonical_name: before } = entity;
  const [name, setName] = useState(before);
  const [wanted, setWanted] = useState<string | null>(null);

  const consequences = wanted ? alRenombrar(allEntities, entity, wanted) : null;

  const submit = (event: FormEvent) => {
    event.preventDefault();
    const typed = name.trim();
    if (typed && typed !== before) setWanted(typed);
    else onClose();
  };
  return (
    <form className={styles.rename} onSubmit={submit}>
      <TextInput
        autoFocus
        value={name}
        autoComplete="off"
        aria-label={traducir('Nombre')}
        onFocus={({ target }) => target.select()}
        onChange={({ target }) => setName(target.value)}
      />
      <IconButton type="submit" label={traducir('Confirmar')}>
        <Check size={16} />
      </IconButton>
      <IconButton label={traducir('Cancelar')} onClick={onClose}>
        <X size={16} />
      </IconButton>
      {wanted && consequences && (
        <RenameEntityDialog
          entity={entity}
          toName={wanted}
          {...consequences}
          onConfirm={({ reescribir }) => {
            void onRename(entity, wanted, {
              reescribir,
              seJuntaCon: consequences.seJuntaCon,
            });
            onClose();
          }}
          onCancel={() => setWanted(null)}
        />
      )}
    </form>
  );
}
