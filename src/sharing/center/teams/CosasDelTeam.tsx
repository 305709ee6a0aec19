import { Trash2 } from 'lucide-react';
import { traducir } from '../../../i18n';
import { PermisoConmutable } from '../../../items/share';
import type { CompartidoConTeam } from '../../../records/sharing';
import { IconButton } from '../../../ui/Button';
import { Spinner } from '../../../ui/Spinner';
import { CajaDeGrupo, FilaDeGrupo } from '../../Grupo';
import { usePaginaDeLista } from '../../lists';
import { claveDe, FilaDeRecurso, MostrarMas, SeccionConTitulo } from '../../piezas';
import styles from '../Centro.module.css';
import type { EdicionDeTeam } from './useEditorDeTeam';

interface CosasDelTeamProps {
  compartidos: readonly CompartidoConTeam[];
  esDuenio: boolean;
  edicion: EdicionDeTeam;
}

export function CosasDelTeam({ compartidos, esDuenio, edicion }: CosasDelTeamProps) {
  const pagina = usePaginaDeLista(compartidos, '');
  return (
    <SeccionConTitulo
      ayuda={
        esDuenio
          ? traducir(
              'Se comparte desde el botón Compartir de cada documento, recap o tablero, eligiendo este team. Un documento va con todo su árbol: sub-documentos, canvas, recaps, archivos y clips.',
            )
          : traducir('Lo que ves por estar en este team.')
      }
    >
      {compartidos.length === 0 ? (
        <p className={styles.quiet}>{traducir('Todavía no se compartió nada con este team.')}</p>
      ) : (
        <CajaDeGrupo>
          {pagina.visibles.map((item) => {
            const isLeaving = edicion.ocupado === `c:${claveDe(item)}`;
            return (
              <FilaDeGrupo key={claveDe(item)} atenuada={isLeaving}>
                <FilaDeRecurso {...item}>
                  <PermisoConmutable
                    permission={item.permission}
                    onClick={esDuenio ? () => edicion.alternarCosa(item) : undefined}
                  />
                  {esDuenio && (
                    <IconButton
                      label={traducir('Dejar de compartir con el team')}
                      size="sm"
                      disabled={isLeaving}
                      onClick={() => edicion.quitar(item)}
                    >
                      {isLeaving ? <Spinner size="xs" color="current" /> : <Trash2 size={14} />}
                    </IconButton>
                  )}
                </FilaDeRecurso>
              </FilaDeGrupo>
            );
          })}
        </CajaDeGrupo>
      )}
      <MostrarMas pagina={pagina} />
    </SeccionConTitulo>
  );
}
