import { UserMinus } from 'lucide-react';
import { useAuth } from '../../../backend/session';
import { traducir } from '../../../i18n';
import { FilaDeInvitar, InicialRedonda, PermisoConmutable } from '../../../items/share';
import type { MiembroDeTeam } from '../../../records/sharing';
import { IconButton } from '../../../ui/Button';
import { RowName } from '../../../ui/rowName';
import { Spinner } from '../../../ui/Spinner';
import { CajaDeGrupo, FilaDeGrupo } from '../../Grupo';
import { fechaDeCompartido, usePaginaDeLista } from '../../lists';
import { ChipDeEspacio, MostrarMas, SeccionConTitulo } from '../../piezas';
import styles from '../Centro.module.css';
import own from './EditorDeTeam.module.css';
import type { EdicionDeTeam } from './useEditorDeTeam';

interface PersonasDelTeamProps {
  miembros: readonly MiembroDeTeam[];
  esDuenio: boolean;
  edicion: EdicionDeTeam;
}

export function PersonasDelTeam({ miembros, esDuenio, edicion }: PersonasDelTeamProps) {
  const me = useAuth().user?.email;
  const pagina = usePaginaDeLista(miembros, '');
  const inTeam = new Set(miembros.map(({ email }) => email?.toLowerCase()));
  return (
    <SeccionConTitulo
      ayuda={
        esDuenio
          ? traducir(
              'Ven todo lo que se comparta con el team. El permiso de cada una es un tope: con «Ver» no edita nada de lo que le llegue por acá, aunque se comparta para editar.',
            )
          : traducir('Quiénes están en este team.')
      }
    >
      {esDuenio && (
        <FilaDeInvitar
          idDeEmails="qv-team-emails"
          rotulo={traducir('Sumar')}
          placeholder={traducir('email de la persona')}
          tituloDePermiso={() => undefined}
          yaEstan={inTeam}
          onInvitar={edicion.sumar}
        />
      )}
      {miembros.length === 0 && (
        <p className={styles.quiet}>
          {traducir('Todavía no hay nadie. Sumá gente con su email de Quorvanelle.')}
        </p>
      )}
      {miembros.length > 0 && (
        <CajaDeGrupo>
          {pagina.visibles.map((member) => {
            const isLeaving = edicion.ocupado === `m:${member.user_id}`;
            return (
              <FilaDeGrupo key={member.user_id} atenuada={isLeaving}>
                <div className={own.member}>
                  <InicialRedonda texto={member.email} />
                  <div>
                    <strong>
                      {member.email ?? member.user_id}
                      {member.email === me && ` (${traducir('vos')})`}
                    </strong>
                    <p>
                      {member.atlas.map(({ id, nombre, workspace }) => (
                        <ChipDeEspacio
                          key={id}
                          nombre={workspace}
                          prefijo={`${nombre} ·`}
                          title={`${traducir('En tu Atlas de')} ${workspace}: ${nombre}`}
                        />
                      ))}
                      {sinceWhen(member)}
                    </p>
                  </div>
                  <PermisoConmutable
                    permission={member.permission}
                    {...(esDuenio
                      ? { onClick: () => edicion.alternarMiembro(member) }
                      : {
                          title:
                            member.permission === 'view'
                              ? traducir('Sólo lectura')
                              : traducir('Puede editar'),
                        })}
                  />
                  {esDuenio && (
                    <RowName value={member.email ?? ''}>
                      <IconButton
                        label={traducir('Sacar del team (deja de ver todo lo del team)')}
                        size="sm"
                        disabled={isLeaving}
                        onClick={() => edicion.sacar(member)}
                      >
                        {isLeaving ? (
                          <Spinner size="xs" color="current" />
                        ) : (
                          <UserMinus size={14} />
                        )}
                      </IconButton>
                    </RowName>
                  )}
                </div>
              </FilaDeGrupo>
            );
          })}
        </CajaDeGrupo>
      )}
      <MostrarMas pagina={pagina} />
    </SeccionConTitulo>
  );
}

const sinceWhen = ({ invitado_por, created_at }: MiembroDeTeam) =>
  [invitado_por && `${traducir('sumado por')} ${invitado_por}`, fechaDeCompartido(created_at)]
    .filter(Boolean)
    .join(' · ');
