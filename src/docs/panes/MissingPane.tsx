import { traducir } from '../../i18n';
import { LOOKS } from '../../items/looks';
import { useDocsHost } from '../contexts';
import type { DocTab } from '../tabs/rules';
import { PaneNotice } from './PaneNotice';

/** For kinds of items that no section shows in a tab yet. */
export function MissingPane({ tab }: { tab: DocTab }) {
  const { onNavigateToCanvas } = useDocsHost();
  const { Icono } = LOOKS[tab.type];
  const open = tab.type === 'canvas' && {
    label: traducir('Abrir en Canvas'),
    onClick: () => onNavigateToCanvas(tab.id),
  };
  return (
    <PaneNotice
      icon={<Icono size={30} strokeWidth={1.5} aria-hidden="true" />}
      title={tab.name || traducir('Sin título')}
      subtitle={traducir('Todavía no se puede ver en una pestaña.')}
      accionSecundaria={open || null}
    />
  );
}
