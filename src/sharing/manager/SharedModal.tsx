import { Globe, Kanban, Link2, Share2, UserRound, Users, X } from 'lucide-react';
import { type ComponentType, useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { type Icono, ModalConSecciones } from '../../ui/kit';
import { LAYERS } from '../../ui/layers';
import { vistoCompartidos } from '../seen';
import { Colaboradores } from './Colaboradores';
import { Conmigo } from './Conmigo';
import { Publicados } from './Publicados';
import styles from './SharedModal.module.css';
import { Tableros } from './Tableros';
import { type DeSeccion, SECCIONES, type Seccion } from './tipos';
import { Vinculados } from './Vinculados';

interface SharedModalProps {
  isOpen: boolean;
  onClose: () => void;
  workspaceId: string | null;
  tabInicial?: Seccion;
}

const PARTES: Record<Seccion, { icon: Icono; Parte: ComponentType<DeSeccion> }> = {
  public: { icon: Globe, Parte: Publicados },
  collab: { icon: Users, Parte: Colaboradores },
  withme: { icon: UserRound, Parte: Conmigo },
  tableros: { icon: Kanban, Parte: Tableros },
  links: { icon: Link2, Parte: Vinculados },
};

/** Everything that is shared in and out of a workspace, and the way to undo it. */
export function SharedModal({
  isOpen,
  onClose,
  workspaceId,
  tabInicial = 'public',
}: SharedModalProps) {
  const [seccion, setSeccion] = useState<Seccion>(tabInicial);
  // Nothing of one workspace stays to be acted on in another.
  return isOpen ? (
    <Dialogo
      key={workspaceId}
      seccion={seccion}
      onSeccion={setSeccion}
      workspaceId={workspaceId ?? ''}
      onClose={onClose}
    />
  ) : null;
}

interface DialogoProps {
  seccion: Seccion;
  onSeccion: (id: Seccion) => void;
  workspaceId: string;
  onClose: () => void;
}

function Dialogo({ seccion, onSeccion, workspaceId, onClose }: DialogoProps) {
  const [texto, setTexto] = useState('');
  const [error, setError] = useState('');
  const [visto] = useState(vistoCompartidos);
  const { Parte } = PARTES[seccion];
  return (
    <ModalConSecciones
      open
      icon={Share2}
      title={traducir('Compartidos')}
      subtitle={SECCIONES.find(({ id }) => id === seccion)?.bajada}
      items={SECCIONES.map(({ id, label }) => ({ id, label, icon: PARTES[id].icon }))}
      active={seccion}
      onSelect={(id) => {
        onSeccion(id);
        setTexto('');
        setError('');
      }}
      width={860}
      height="min(620px, 85 * var(--vh))"
      zIndex={LAYERS.dialog}
      onClose={() => onClose()}
    >
      <div className={styles.content}>
        <div className={styles.filter}>
          <TextInput
            placeholder={traducir('Filtrar…')}
            aria-label={traducir('Filtrar…')}
            value={texto}
            onChange={(event) => setTexto(event.target.value)}
          />
          {texto && (
            <IconButton label={traducir('Limpiar')} size="sm" onClick={() => setTexto('')}>
              <X size={14} />
            </IconButton>
          )}
        </div>
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <Parte
          workspaceId={workspaceId}
          filtro={texto.trim()}
          visto={visto}
          setError={setError}
          cerrar={onClose}
        />
      </div>
    </ModalConSecciones>
  );
}
