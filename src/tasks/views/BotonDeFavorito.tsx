import { Star } from 'lucide-react';
import { updateKnowledgeEntity } from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { useTasksHost } from '../screen/contexts';
import styles from './EntityView.module.css';
import { useFavoritos } from './favorites';

/** The tasks of favourite people come first. */
export function BotonDeFavorito({ id }: { id: string }) {
  const { workspaceId } = useTasksHost();
  const { getToken } = useAuth();
  const [favoritos, toggle] = useFavoritos();
  const isFavorite = favoritos.includes(id);
  const label = isFavorite ? traducir('Remover de favoritos') : traducir('Agregar a favoritos');
  return (
    <button
      type="button"
      className={styles.star}
      aria-label={label}
      aria-pressed={isFavorite}
      title={label}
      onClick={() => {
        toggle(id);
        // The atlas marks them too; the order here doesn't depend on it.
        updateKnowledgeEntity(workspaceId, id, { is_favorite: !isFavorite }, getToken()).catch(
          (error) => console.warn('[favoritos]', error),
        );
      }}
    >
      <Star size={13} fill={isFavorite ? 'currentColor' : 'none'} aria-hidden="true" />
    </button>
  );
}
