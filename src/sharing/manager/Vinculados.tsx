import { Unlink } from 'lucide-react';
import {
  linkEntityUserInvite,
  linkEntityUserListWorkspaceLinks,
  linkEntityUserUnlink,
  type PersonLink,
} from '../../backend/calls/entityLinks';
import { useAuth } from '../../backend/session';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { searchBy } from '../../records/search';
import { Button } from '../../ui/Button';
import { ofrecerDeshacer } from '../../ui/kit';
import { FilaDeGrupo } from '../Grupo';
import { EstadoDeAceptacion, FilaDeRecurso } from '../piezas';
import { Lista, useAccionDeFila, useDelEspacio } from './Lista';
import type { DeSeccion } from './tipos';

const byText = searchBy<PersonLink>(({ canonical_name, linked_email }) => [
  canonical_name,
  linked_email,
]);

/** People of the workspace's atlas that are tied to an account. */
export function Vinculados({ workspaceId, filtro, setError }: DeSeccion) {
  const { getToken } = useAuth();
  const mayWrite = useMayIn(workspaceId, 'write');
  const consulta = useDelEspacio('vinculos', workspaceId, linkEntityUserListWorkspaceLinks);
  const { ocupado, accion, releer } = useAccionDeFila({ setError });
  const shown = (consulta.data ?? []).filter(byText(filtro));
  const desvincular = ({ id, linked_email: email, link_permission }: PersonLink) =>
    accion(String(id), traducir('No se pudo desvincular.'), async () => {
      await linkEntityUserUnlink(workspaceId, id, getToken());
      if (!email) return;
      ofrecerDeshacer({
        message: `${traducir('Desvinculado')} ${email}`,
        onUndo: async () => {
          const permission = link_permission ?? 'edit';
          await linkEntityUserInvite(workspaceId, id, email, getToken(), permission);
          await releer();
        },
      });
    });
  return (
    <Lista
      consulta={consulta}
      filtro={filtro}
      vacio={traducir('No hay personas vinculadas a usuarios')}
    >
      {shown.map((link) => (
        <FilaDeGrupo key={link.id} atenuada={ocupado === String(link.id)}>
          <FilaDeRecurso
            recurso="atlas"
            nombre={link.canonical_name}
            detalle={link.linked_email ?? undefined}
          >
            <EstadoDeAceptacion
              estado={link.link_status === 'accepted' ? 'aceptado' : ''}
              textos={[traducir('aceptado'), traducir('pendiente')]}
            />
            {mayWrite && (
              <Button
                size="sm"
                busy={ocupado === String(link.id)}
                icon={<Unlink size={13} />}
                onClick={() => desvincular(link)}
              >
                {traducir('Desvincular')}
              </Button>
            )}
          </FilaDeRecurso>
        </FilaDeGrupo>
      ))}
    </Lista>
  );
}
