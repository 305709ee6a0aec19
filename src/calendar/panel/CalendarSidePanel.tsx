import { CalendarDays, CalendarSync, Settings } from 'lucide-react';
import { useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { sendWindowEvent } from '../../backend/windowEvents';
import { useWorkspace } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { PanelLateral, useAnchoRedimensionable, useClosedByBack } from '../../ui/kit';
import { Switch } from '../../ui/Switch';
import { medidasDeTarjeta } from '../cardSizes';
import { useCalendarData, useCalendarHost, useLayersShown } from '../contexts';
import screen from '../screen/Calendar.module.css';
import { CalendarList } from './CalendarList';
import { CardSizeMenu } from './CardSizeMenu';
import styles from './Panel.module.css';
import { UndatedTasksPanel } from './UndatedTasksPanel';
import { useCardSize } from './useCardSize';
import { WeekLoad } from './WeekLoad';
import { ANCHO_DEL_PANEL } from './width';

/** The calendars and what else the days show, and under them the tasks that have no day yet. */
export function CalendarSidePanel() {
  const { workspaceId, hasIcalToken, onOpenCalendarSync } = useCalendarHost();
  const [colapsado, setPanelColapsado] = useState(true);
  useWindowEvents({ 'qv:cal-show-undated': () => setPanelColapsado(false) });
  useClosedByBack(!colapsado, () => setPanelColapsado(true));
  const { width, onResizeMouseDown } = useAnchoRedimensionable(ANCHO_DEL_PANEL);
  const [tamano, setTamano] = useCardSize('listaDeCalendarios', workspaceId);
  const { altoMax } = medidasDeTarjeta('listaDeCalendarios', tamano) ?? {};
  return (
    <div className={screen.panel} data-abierto={colapsado ? undefined : ''}>
      <PanelLateral
        titulo={traducir('Calendario')}
        Icono={CalendarDays}
        cerrada={colapsado}
        onAlternar={() => setPanelColapsado(!colapsado)}
        ancho={width}
        onAgrandar={onResizeMouseDown}
        acciones={
          <>
            <WeekLoad />
            <CardSizeMenu tarjeta="listaDeCalendarios" valor={tamano} onCambiar={setTamano} />
            <IconButton
              size="sm"
              label={traducir('Configurar calendarios')}
              onClick={() =>
                sendWindowEvent('qv:open-workspace-settings', { tab: 'calendar-sync' })
              }
            >
              <Settings size={14} />
            </IconButton>
          </>
        }
      >
        <div className={styles.calendars} style={{ maxHeight: altoMax }}>
          <CalendarList />
          <OtherWorkspaces />
          {!hasIcalToken && onOpenCalendarSync && (
            <button type="button" className={styles.invitation} onClick={onOpenCalendarSync}>
              <CalendarSync size={16} aria-hidden="true" />
              <span>
                <b>{traducir('Sincronizar calendario')}</b>
                {traducir('Conectá tu Google Calendar o iCal')}
              </span>
            </button>
          )}
        </div>
        <UndatedTasksPanel />
      </PanelLateral>
    </div>
  );
}

/** Shows as taken what the person has in their other workspaces. */
function OtherWorkspaces() {
  const { userWorkspaces } = useWorkspace();
  const { ghostMode, alternar } = useLayersShown();
  const { ghostLoading } = useCalendarData();
  if (userWorkspaces.length < 2) return null;
  return (
    <div
      className={styles.others}
      title={traducir(
        'Marca como espacio bloqueado las franjas que ya tenés ocupadas en tus otros workspaces.',
      )}
    >
      <span>
        <b>{traducir('Ocupación de otros workspaces')}</b>
        {ghostMode
          ? ghostLoading
            ? traducir('Cargando…')
            : traducir('Bloqueadas: ya tenés algo en otro workspace')
          : traducir('Bloquea las franjas que ya tenés ocupadas en otro workspace')}
      </span>
      <Switch
        checked={ghostMode}
        label={traducir('Ocupación de otros workspaces')}
        onChange={() => alternar('ghostMode')}
      />
    </div>
  );
}
