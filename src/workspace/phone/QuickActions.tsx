import { Camera, Circle, Mic, Plus, SquareCheckBig } from 'lucide-react';
import { lazy, Suspense, useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { overBottomNotices } from '../../ui/bottomNotices';
import { type Ancla, MenuDeOpciones } from '../../ui/kit';
import { FAB_SIZE, LAYOUT_Z } from '../../ui/theme';
import type { AccionRapida } from '../navigation/intents';
import styles from './Phone.module.css';

const PhotoToDocument = lazy(() => import('./PhotoToDocument'));

interface QuickActionsProps {
  workspaceId: string | null;
  /** A photograph is still made into a document while the button is away. */
  isShown: boolean;
  hacer: (action: Exclude<AccionRapida, 'photo-doc'>) => void;
}

/** What people take a phone out for, behind one round button. */
export function QuickActions({ workspaceId, isShown, hacer }: QuickActionsProps) {
  const [ancla, setAncla] = useState<Ancla | null>(null);
  const [photo, setPhoto] = useState<File | null>(null);
  const camera = useRef<HTMLInputElement>(null);
  const close = () => setAncla(null);
  return (
    <>
      <button
        ref={overBottomNotices}
        type="button"
        className={styles.round}
        style={{ zIndex: LAYOUT_Z.floating, width: FAB_SIZE, height: FAB_SIZE }}
        hidden={!isShown}
        aria-label={traducir('Acciones rápidas')}
        aria-haspopup="menu"
        aria-expanded={ancla !== null}
        onClick={({ currentTarget }) => setAncla(currentTarget.getBoundingClientRect())}
      >
        <Plus size={26} aria-hidden="true" />
      </button>
      <input
        ref={camera}
        type="file"
        accept="image/*"
        capture="environment"
        hidden
        aria-label={traducir('Foto a documento')}
        onChange={({ target }) => {
          setPhoto(target.files?.[0] ?? null);
          target.value = '';
        }}
      />
      {photo && workspaceId && (
        <Suspense>
          <PhotoToDocument workspaceId={workspaceId} photo={photo} onDone={() => setPhoto(null)} />
        </Suspense>
      )}
      {ancla && (
        <MenuDeOpciones
          forma="lista"
          ancla={ancla}
          etiqueta={traducir('Acciones rápidas')}
          onCerrar={close}
          acciones={[
            {
              key: 'recap',
              label: traducir('Grabar reunión'),
              Icono: Circle,
              onClick: () => hacer('recap'),
            },
            {
              key: 'dictado',
              label: traducir('Decile a Quorvanelle'),
              Icono: Mic,
              onClick: () => hacer('dictado'),
            },
            {
              key: 'new-task',
              label: traducir('Nueva tarea'),
              Icono: SquareCheckBig,
              onClick: () => hacer('new-task'),
            },
            {
              key: 'photo-doc',
              label: traducir('Foto a documento'),
              Icono: Camera,
              onClick: () => camera.current?.click(),
            },
          ]}
        />
      )}
    </>
  );
}
