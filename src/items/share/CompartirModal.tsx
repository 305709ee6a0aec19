import { Share2 } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { MarcoDeModal } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { Colaboradores } from './Colaboradores';
import styles from './Compartir.module.css';
import { EnlacePublico } from './EnlacePublico';
import { TEXTOS } from './textos';
import { useEnlacePublico } from './useEnlacePublico';
import { type Lugar, VistoPorFuera } from './VistoPorFuera';

interface CompartirProps {
  isOpen: boolean;
  onClose: () => void;
  /** False for whoever received it: they add people, and neither publish it nor give it to teams. */
  canPublish?: boolean;
  lugar: Lugar;
}

interface ShareDocumentModalProps extends CompartirProps {
  documentId: number;
  documentName: string;
}

export const ShareDocumentModal = ({
  documentId,
  documentName,
  ...open
}: ShareDocumentModalProps) => (
  <CompartirModal {...open} recurso="document" id={documentId} nombre={documentName} />
);

interface ShareRecapModalProps extends CompartirProps {
  meetingId: number;
  meetingName: string;
}

export const ShareRecapModal = ({ meetingId, meetingName, ...open }: ShareRecapModalProps) => (
  <CompartirModal {...open} recurso="meeting" id={meetingId} nombre={meetingName} />
);

interface CompartirModalProps extends CompartirProps {
  recurso: 'document' | 'meeting';
  id: number;
  nombre: string;
}

/** Each thing has a dialog of its own, so that nothing of one is shown for another. */
function CompartirModal({ isOpen, ...dialog }: CompartirModalProps) {
  return isOpen ? <Dialogo key={`${dialog.recurso}:${dialog.id}`} {...dialog} /> : null;
}

function Dialogo({
  onClose,
  canPublish = true,
  recurso,
  id,
  nombre,
  lugar,
}: Omit<CompartirModalProps, 'isOpen'>) {
  const texts = TEXTOS[recurso];
  const enlace = useEnlacePublico(recurso, id, canPublish);
  const { propietario } = enlace.publicacion;
  const [puedeInvitar, setPuedeInvitar] = useState(true);
  return (
    <MarcoDeModal
      ancho="lg"
      Icono={Share2}
      titulo={canPublish ? texts.titulo : traducir('Invitar a otros')}
      bajada={nombre || texts.nombre}
      onCerrar={onClose}
      pie={{
        cancelar: traducir('Listo'),
        nota: canPublish
          ? propietario && `${traducir('Propietario:')} ${propietario}`
          : puedeInvitar && traducir('Te lo compartieron: podés sumar gente, no publicarlo.'),
      }}
    >
      {enlace.cargando ? (
        <div className={styles.loading}>
          <Spinner size="sm" label={traducir('Cargando…')} />
        </div>
      ) : (
        <div className={styles.cards}>
          <Colaboradores
            recurso={recurso}
            id={id}
            administra={canPublish}
            alAbrirTeams={onClose}
            onPuedeInvitar={setPuedeInvitar}
          />
          {canPublish && <VistoPorFuera recurso={recurso} lugar={lugar} />}
          {canPublish && <EnlacePublico enlace={enlace} conArbol={recurso === 'document'} />}
        </div>
      )}
    </MarcoDeModal>
  );
}

interface ShareArtifactModalProps {
  artifactId: number;
  artifactName: string;
  onClose: () => void;
}

/** An artifact has a public page, and nobody writes in it. */
export function ShareArtifactModal({ artifactId, artifactName, onClose }: ShareArtifactModalProps) {
  const enlace = useEnlacePublico('artifact', artifactId, true);
  return (
    <MarcoDeModal
      Icono={Share2}
      titulo={traducir('Publicar artefacto')}
      bajada={artifactName}
      onCerrar={onClose}
      pie={{ cancelar: traducir('Listo') }}
    >
      {enlace.cargando ? (
        <div className={styles.loading}>
          <Spinner size="sm" label={traducir('Cargando…')} />
        </div>
      ) : (
        <EnlacePublico enlace={enlace} conArbol={false} />
      )}
    </MarcoDeModal>
  );
}
