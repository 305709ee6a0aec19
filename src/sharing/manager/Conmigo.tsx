import { useEffect } from 'react';
import { ubicar } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { PermisoConmutable } from '../../items/share';
import { searchBy } from '../../records/search';
import type { CompartidoConmigo } from '../../records/sharing';
import { Button } from '../../ui/Button';
import { conClave } from '../contadores';
import { FilaDeGrupo } from '../Grupo';
import { InvitacionesPendientes } from '../invitations/InvitacionesPendientes';
import { useListado } from '../listas';
import { refrescar } from '../notices/ubicar';
import { FilaDeRecurso, porElTeam } from '../piezas';
import { marcarCompartidosVistos, nuevosDesde } from '../seen';
import { Lista, useAccionDeFila } from './Lista';
import styles from './SharedModal.module.css';
import type { DeSeccion } from './tipos';

const byText = searchBy<CompartidoConmigo>(({ nombre, email, de }) => [nombre, email, de]);

/** The documents and recaps that others share with the user, wherever they were placed. */
export function Conmigo({ workspaceId, filtro, visto, setError, cerrar }: DeSeccion) {
  const { getToken } = useAuth();
  const consulta = useListado('conmigo');
  const { ocupado, accion } = useAccionDeFila({ setError });
  const items = conClave(consulta.data ?? []);
  const nuevos = nuevosDesde(items, visto);
  // The mark moves once the whole list has arrived: what was never shown stays new.
  const isShown = consulta.isSuccess && !consulta.isFetching;
  useEffect(() => {
    if (isShown) marcarCompartidosVistos();
  }, [isShown]);
  const shown = items.filter(byText(filtro));

  const traer = ({ clave, recurso, recurso_id: id }: (typeof items)[number]) =>
    accion(clave, traducir('No se pudo traer.'), async () => {
      await ubicar(recurso, id, workspaceId, getToken());
      refrescar(recurso === 'meeting' ? 'recap' : 'doc', workspaceId);
    });
  function abrir({ recurso, recurso_id, workspace_id }: CompartidoConmigo) {
    cerrar();
    sendWindowEvent('qv:abrir-en-workspace', {
      ws: workspace_id,
      evento: recurso === 'meeting' ? 'qv:chat-open-recap' : 'qv:chat-open-document',
      detail: { id: Number(recurso_id) },
    });
  }
  return (
    <>
      {!filtro && <InvitacionesPendientes enLinea />}
      <Lista
        consulta={consulta}
        filtro={filtro}
        vacio={traducir('Nadie te compartió documentos ni recaps')}
      >
        {shown.map((item) => {
          const isHere = item.workspace_id === workspaceId;
          const details = [
            item.email ? `${traducir('de')} ${item.email}` : traducir('compartido con vos'),
            porElTeam(item.via_teams),
            !isHere && traducir('está en otro workspace'),
          ];
          return (
            <FilaDeGrupo key={item.clave} atenuada={ocupado === item.clave}>
              <FilaDeRecurso
                recurso={item.recurso}
                nombre={item.nombre}
                detalle={details.filter(Boolean).join(' · ')}
              >
                {nuevos.has(item.clave) && <span className={styles.new}>{traducir('Nuevo')}</span>}
                <PermisoConmutable permission={item.permission} />
                {!isHere && (
                  <Button
                    size="sm"
                    busy={ocupado === item.clave}
                    title={traducir('Traer a este workspace')}
                    onClick={() => traer(item)}
                  >
                    {traducir('Traer acá')}
                  </Button>
                )}
                <Button size="sm" variant="primary" onClick={() => abrir(item)}>
                  {traducir('Abrir')}
                </Button>
              </FilaDeRecurso>
            </FilaDeGrupo>
          );
        })}
      </Lista>
    </>
  );
}
