import { useQueryClient } from '@tanstack/react-query';
import { Link2 } from 'lucide-react';
import { useState } from 'react';
import {
  linkEntityUserInvite,
  linkEntityUserResolve,
  linkEntityUserUnlink,
} from '../../backend/calls/entityLinks';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { EMAIL_DE_EJEMPLO, FilaDeInvitar } from '../../items/share/FilaDeInvitar';
import type { KnowledgeEntity } from '../../records/entity';
import type { Permission } from '../../records/sharing';
import { Button } from '../../ui/Button';
import { MarcoDeModal, mostrarError, ofrecerDeshacer } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { useAtlasHost } from '../contexts';
import { useDossier } from '../entity/useDossier';
import { changeEntities } from '../operations/changeEntities';
import styles from './PersonUserLink.module.css';

interface UserLinkDialogProps {
  entity: KnowledgeEntity;
  onClose: () => void;
}

export function UserLinkDialog({ entity, onClose }: UserLinkDialogProps) {
  const { invite, unlink } = useUserLink(entity);
  return (
    <MarcoDeModal
      Icono={Link2}
      color="var(--purple)"
      titulo={traducir('Vincular usuario')}
      bajada={entity.canonical_name}
      ancho="lg"
      conCruz
      onCerrar={onClose}
      pie={{}}
    >
      {entity.linked_email ? (
        <Linked entity={entity} onUnlink={unlink} />
      ) : (
        <Invitation onInvite={invite} />
      )}
    </MarcoDeModal>
  );
}

/** Both answer whether it was done; what failed has been told. */
function useUserLink(entity: KnowledgeEntity) {
  const { workspaceId } = useAtlasHost();
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { id, linked_email: email, link_permission: permission } = entity;

  async function change(failure: string, save: () => Promise<Partial<KnowledgeEntity>>) {
    try {
      await changeEntities(client, workspaceId, {
        save,
        settle: (rows, link) => rows.map((row) => (row.id === id ? { ...row, ...link } : row)),
      });
      return true;
    } catch (error) {
      mostrarError(textoDeError(error, failure));
      return false;
    }
  }
  const invite = (address: string, rights: Permission) =>
    change(traducir('No se pudo vincular'), async () => {
      const link = await linkEntityUserInvite(workspaceId, id, address, getToken(), rights);
      const { linked_email, link_status, linked_user_id, link_permission } = link;
      return { linked_email, link_status, linked_user_id, link_permission };
    });

  return {
    invite,
    async unlink() {
      const isDone = await change(traducir('No se pudo desvincular'), async () => {
        await linkEntityUserUnlink(workspaceId, id, getToken());
        return NO_LINK;
      });
      if (!isDone || !email) return;
      ofrecerDeshacer({
        message: traducir('Desvinculado «{{nombre}}»', { nombre: entity.canonical_name }),
        // With the rights that they had, and not with those that are usual.
        onUndo: () => invite(email, permission ?? 'edit'),
      });
    },
  };
}

const NO_LINK = {
  linked_email: null,
  link_status: null,
  linked_user_id: null,
  link_permission: null,
};

function Linked({ entity, onUnlink }: { entity: KnowledgeEntity; onUnlink: () => Promise<void> }) {
  const { workspaceId } = useAtlasHost();
  const { dossier } = useDossier(workspaceId, entity);
  const [isBusy, setBusy] = useState(false);
  const { linked_email: email, link_status } = entity;
  const isAccepted = link_status === 'accepted';
  const n = dossier?.documents.length ?? 0;
  return (
    <div className={styles.linked}>
      <span className={styles.initial} aria-hidden="true">
        {email?.[0]?.toUpperCase() ?? '?'}
      </span>
      <div className={styles.words}>
        {email}
        <p data-accepted={isAccepted}>
          {!isAccepted && traducir('Invitación pendiente de aceptación')}
          {isAccepted &&
            (n === 1
              ? traducir('✓ Aceptado — comparte las tareas y 1 documento asociado')
              : traducir('✓ Aceptado — comparte las tareas y {{n}} documentos asociados', { n }))}
        </p>
      </div>
      <Button
        size="sm"
        busy={isBusy}
        onClick={() => {
          setBusy(true);
          void onUnlink().finally(() => setBusy(false));
        }}
      >
        {traducir('Desvincular')}
      </Button>
    </div>
  );
}

function Invitation({
  onInvite,
}: {
  onInvite: (email: string, permission: Permission) => Promise<boolean>;
}) {
  const { getToken } = useAuth();
  const [found, setFound] = useState<{ email: string; name: string | null } | null>(null);

  async function lookUp(email: string) {
    setFound(null);
    if (!email.includes('@')) return;
    // Only a hint: an address of nobody can be invited as well.
    const person = await linkEntityUserResolve(email, getToken()).catch(() => null);
    if (person) setFound({ email, name: person.found ? person.name || email : null });
  }
  return (
    <div className={styles.invite}>
      <p>
        {traducir(
          'Vinculá esta persona a un usuario de Quorvanelle. Cuando acepte, las tareas y documentos asociados a esta persona se comparten con esa cuenta.',
        )}
      </p>
      <FilaDeInvitar
        idDeEmails="qv-link-emails"
        rotulo={traducir('Vincular')}
        tituloDePermiso={(permission) =>
          permission === 'view'
            ? traducir('Sus documentos: solo lectura')
            : traducir('Sus documentos: puede editar')
        }
        onInvitar={onInvite}
        onEscribir={() => setFound(null)}
        onEscrito={(email) => void lookUp(email)}
        onEmailInvalido={() =>
          mostrarError(
            traducir('Ingresá un email válido (ej: {{email}}).', { email: EMAIL_DE_EJEMPLO }),
          )
        }
      />
      {found && (
        <p className={found.name ? styles.found : styles.unknown} role="status">
          {found.name
            ? `✓ ${found.name} ${traducir('— usuario registrado')}`
            : traducir('Ese email no es un usuario registrado.')}
        </p>
      )}
    </div>
  );
}
