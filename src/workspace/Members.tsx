import { useQuery } from '@tanstack/react-query';
import { callForData } from '../backend/calls/request';
import { useAuth } from '../backend/session';
import { traducir } from '../i18n';
import type { WorkspaceRole } from '../records/workspace';
import { Button } from '../ui/Button';
import { Spinner } from '../ui/Spinner';
import styles from './Members.module.css';

interface Member {
  user_id: string;
  name: string | null;
  email: string;
  role: WorkspaceRole;
}

export function Members({ workspaceId }: { workspaceId: string }) {
  const { getToken } = useAuth();
  const members = useQuery({
    queryKey: ['workspace-members', workspaceId],
    queryFn: () => readMembers(workspaceId, getToken()),
  });

  if (members.isPending) return <Spinner label={traducir('Cargando miembros…')} />;
  if (members.isError) {
    return (
      <div className={styles.failure} role="alert">
        <p>{traducir('No pudimos leer los miembros.')}</p>
        <Button size="sm" onClick={() => void members.refetch()}>
          {traducir('Reintentar')}
        </Button>
      </div>
    );
  }
  return (
    <section>
      <h2 className={styles.heading}>{memberCount(members.data.length)}</h2>
      <ul className={styles.list}>
        {members.data.map((member) => (
          <li key={member.user_id} className={styles.member}>
            <span className={styles.initial} aria-hidden="true">
              {(member.name || member.email).charAt(0).toUpperCase()}
            </span>
            <span className={styles.who}>
              <span>{member.name || member.email}</span>
              {member.name && <span className={styles.email}>{member.email}</span>}
            </span>
            <span className={styles.role}>{roleName(member.role)}</span>
          </li>
        ))}
      </ul>
    </section>
  );
}

async function readMembers(workspaceId: string, token: string | null): Promise<Member[]> {
  const fields = { workspace_id: workspaceId };
  return (await callForData<Member[]>('get-workspace-members', fields, token, 'GET')) ?? [];
}

function memberCount(n: number): string {
  return n === 1 ? traducir('1 miembro') : traducir('{{n}} miembros', { n });
}

function roleName(role: WorkspaceRole): string {
  switch (role) {
    case 'owner':
      return traducir('Propietario');
    case 'admin':
      return traducir('Administrador');
    case 'editor':
      return traducir('Puede editar');
    case 'viewer':
      return traducir('Lector');
  }
}
