import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import styles from './ElegirEspacio.module.css';

interface ElegirEspacioProps {
  titulo: string;
  ocupado: boolean;
  onElegir: (espacio: { id: string; name: string }) => void;
}

/** The user's workspaces, to put something into one of them. */
export function ElegirEspacio({ titulo, ocupado, onElegir }: ElegirEspacioProps) {
  const { userWorkspaces } = useWorkspace();
  return (
    <div className={styles.choice}>
      <strong>{titulo}</strong>
      <div>
        {userWorkspaces.map(({ id, name }) => (
          <Button
            key={id}
            size="sm"
            disabled={ocupado}
            title={name}
            onClick={() => onElegir({ id, name })}
          >
            <span>{name || traducir('Espacio')}</span>
          </Button>
        ))}
      </div>
    </div>
  );
}
