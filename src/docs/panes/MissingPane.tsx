import { signAssetUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { direccionSegura } from '../../platform/safeAddress';
import { useDocsHost } from '../contexts';
import { LOOKS } from '../looks';
import type { DocTab } from '../tabs/rules';
import { PaneNotice } from './PaneNotice';

/** For kinds of items that no section shows in a tab yet. */
export function MissingPane({ tab }: { tab: DocTab }) {
  const { workspaceId, onNavigateToCanvas } = useDocsHost();
  const { getToken } = useAuth();
  const { Icono } = LOOKS[tab.type];
  const { file } = tab;
  const openFile = async (address: string) => {
    const signed = direccionSegura(await signAssetUrl(address, workspaceId, getToken));
    if (signed) window.open(signed, '_blank', 'noopener');
  };
  const open =
    tab.type === 'canvas'
      ? { label: traducir('Abrir en Canvas'), onClick: () => onNavigateToCanvas(tab.id) }
      : file
        ? { label: traducir('Abrir el archivo'), onClick: () => void openFile(file.file_url) }
        : null;
  return (
    <PaneNotice
      icon={<Icono size={30} strokeWidth={1.5} aria-hidden="true" />}
      title={tab.name || traducir('Sin título')}
      subtitle={traducir('Todavía no se puede ver en una pestaña.')}
      accionSecundaria={open}
    />
  );
}
