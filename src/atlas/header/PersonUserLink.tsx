import { Link2 } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { IconButton } from '../../ui/Button';
import styles from './PersonUserLink.module.css';
import { UserLinkDialog } from './UserLinkDialog';

/** Whether a person of the atlas is tied to an account, and the way to do so. */
export function PersonUserLink({ entity }: { entity: KnowledgeEntity }) {
  const [isOpen, setOpen] = useState(false);
  const { linked_email: email, link_status } = entity;
  const state = link_status === 'accepted' ? traducir('aceptado') : traducir('pendiente');
  return (
    <>
      <IconButton
        label={
          email
            ? `${traducir('Vinculado a')} ${email} · ${state}`
            : traducir('Vincular a un usuario')
        }
        size="sm"
        className={styles.button}
        data-link={email ? (link_status ?? 'pending') : undefined}
        onClick={() => setOpen(true)}
      >
        <Link2 size={15} />
      </IconButton>
      {isOpen && <UserLinkDialog entity={entity} onClose={() => setOpen(false)} />}
    </>
  );
}
