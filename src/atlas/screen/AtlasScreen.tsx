import { UserRound } from 'lucide-react';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { traducir } from '../../i18n';
import { EstadoVacio } from '../../ui/kit';
import {
  AtlasActionsContext,
  AtlasDataContext,
  type AtlasHost,
  AtlasHostContext,
  AtlasPlaceContext,
  useAtlasPlace,
} from '../contexts';
import { useAtlasData } from '../data/useAtlasData';
import { FichaDeEntidad } from '../entity/FichaDeEntidad';
import { AtlasList } from '../list/AtlasList';
import { useEntityOperations } from '../operations/useEntityOperations';
import styles from './AtlasScreen.module.css';
import { useOpenedFromOutside, type Wanted } from './useOpenedFromOutside';
import { usePlace } from './usePlace';

interface AtlasScreenProps {
  host: AtlasHost;
  wanted: Wanted;
}

/** Everything about the atlas of one workspace: what its parts share is made here, once. */
export function AtlasScreen({ host, wanted }: AtlasScreenProps) {
  const { workspaceId } = host;
  const data = useAtlasData(workspaceId);
  const [place, placeActions] = usePlace(data);
  const actions = useEntityOperations(workspaceId, placeActions);
  useOpenedFromOutside(wanted, { data, place, actions: placeActions });
  useReportOpenItem('entidad', place.selected?.canonical_name);
  useCloseItemOnNav('entidad', () => placeActions.onSelectEntity(null));

  return (
    <AtlasHostContext value={host}>
      <AtlasDataContext value={data}>
        <AtlasPlaceContext value={place}>
          <AtlasActionsContext value={actions}>
            <div className={styles.frame}>
              <AtlasList />
              <main className={styles.right}>
                <ShownEntity />
              </main>
            </div>
          </AtlasActionsContext>
        </AtlasPlaceContext>
      </AtlasDataContext>
    </AtlasHostContext>
  );
}

/** The page of each entity is another page: nothing that was begun for one goes on for the next. */
function ShownEntity() {
  const { selected, pestanaPedida } = useAtlasPlace();
  if (!selected) {
    return (
      <EstadoVacio
        icon={<UserRound size={32} />}
        title={traducir('Seleccioná una etiqueta')}
        subtitle={traducir(
          'Elegí una etiqueta de la lista para ver sus detalles, relaciones y menciones.',
        )}
      />
    );
  }
  return <FichaDeEntidad entity={selected} pestanaPedida={pestanaPedida} />;
}
