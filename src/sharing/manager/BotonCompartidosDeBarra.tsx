import { Share2 } from 'lucide-react';
import { Suspense, useState } from 'react';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { lazyExport } from '../../ui/lazyWithReload';

const SharedModal = lazyExport('SharedModal', () => import('./SharedModal'));

interface BotonCompartidosDeBarraProps {
  workspaceId: string | null;
  /** Of the icon. */
  size?: number;
  alto?: number;
  radio?: number;
}

/** For the toolbars of the sections: everything that is shared, at hand. */
export function BotonCompartidosDeBarra({
  workspaceId,
  size = 15,
  alto = 30,
  radio = 8,
}: BotonCompartidosDeBarraProps) {
  const [isOpen, setOpen] = useState(false);
  const [isWanted, setWanted] = useState(false);
  return (
    <>
      <IconButton
        label={traducir('Compartidos (documentos y recaps)')}
        style={{ width: alto, height: alto, borderRadius: radio }}
        onClick={() => {
          setWanted(true);
          setOpen(true);
        }}
      >
        <Share2 size={size} />
      </IconButton>
      {isWanted && (
        <Suspense>
          <SharedModal isOpen={isOpen} onClose={() => setOpen(false)} workspaceId={workspaceId} />
        </Suspense>
      )}
    </>
  );
}
