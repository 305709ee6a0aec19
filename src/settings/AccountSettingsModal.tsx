import {
  Bell,
  HardDrive,
  MessageCircle,
  Palette,
  Plug,
  ShieldCheck,
  SlidersHorizontal,
  User,
  UserCog,
} from 'lucide-react';
import { useState } from 'react';
import { measuresHere } from '../backend/analytics';
import type { VinculoDeMensajeria } from '../backend/messagingLink';
import { useAuth } from '../backend/session';
import { sendWindowEvent } from '../backend/windowEvents';
import { useWorkspace } from '../backend/workspace';
import { traducir } from '../i18n';
import { WEB_VERSION } from '../platform/build';
import { desktopBridge } from '../platform/desktopBridge';
import { IS_NATIVE } from '../platform/detect';
import { AppearanceSettings } from '../ui/appearance';
import { Button } from '../ui/Button';
import { ModalConSecciones } from '../ui/kit';
import { useTheme } from '../ui/theme';
import { AvisoSoloDesdeLaWeb } from './AvisoSoloDesdeLaWeb';
import { ExportarCuenta } from './ExportarCuenta';
import { InsigniasDeRol } from './InsigniasDeRol';
import { InterruptorDeBloqueo } from './InterruptorDeBloqueo';
import { LanguageSetting } from './LanguageSetting';
import { DatosDelDispositivo } from './localData';
import { MeasurementConsentSettings } from './MeasurementConsentSettings';
import { McpConnectorPanel } from './mcp/McpConnectorPanel';
import { CanalesDeChat } from './messaging/CanalesDeChat';
import { NameSetting } from './NameSetting';
import { AjustesDeAvisos } from './notices/AjustesDeAvisos';
import { AppDelTelefonoQR } from './notices/AppDelTelefonoQR';
import { SeccionPomodoro } from './SeccionPomodoro';
import { SeccionTuEnergia } from './SeccionTuEnergia';
import { SeccionTuVoz } from './SeccionTuVoz';
import styles from './Settings.module.css';
import { UsoDeAlmacenamiento } from './storage/UsoDeAlmacenamiento';
import { VerificacionEnDosPasos } from './twoStep/VerificacionEnDosPasos';

const SECTIONS = [
  { id: 'profile', label: traducir('Perfil'), icon: User },
  { id: 'appearance', label: traducir('Apariencia e idioma'), icon: Palette },
  { id: 'storage', label: traducir('Storage'), icon: HardDrive },
  { id: 'mcp', label: 'MCP', icon: Plug },
  { id: 'messaging', label: traducir('Mensajería'), icon: MessageCircle },
  { id: 'notifications', label: traducir('Notificaciones'), icon: Bell },
  { id: 'security', label: traducir('Seguridad'), icon: ShieldCheck },
  { id: 'advanced', label: traducir('Avanzado'), icon: SlidersHorizontal },
] as const;
type Section = (typeof SECTIONS)[number]['id'];

/** Chats are linked from the web alone. Whoever looks for them on a phone finds why among the notices. */
const SHOWN = SECTIONS.filter(({ id }) => id !== 'messaging' || !IS_NATIVE);
const sectionAt = (tab?: string): Section =>
  IS_NATIVE && tab === 'messaging'
    ? 'notifications'
    : (SHOWN.find(({ id }) => id === tab)?.id ?? 'profile');

interface AccountSettingsModalProps {
  open: boolean;
  onClose: () => void;
  /** The section that it opens at; one that isn't there counts as the first. */
  initialTab?: string;
  /** A chat that waits to be linked. */
  autoVincular?: VinculoDeMensajeria;
  onRequestDeleteAccount: () => void;
}

/** What belongs to the person, whatever the workspace. */
export function AccountSettingsModal({ open, ...dialog }: AccountSettingsModalProps) {
  return open ? (
    <Dialog {...dialog} key={dialog.autoVincular?.codigo ?? dialog.initialTab} />
  ) : null;
}

function Dialog({
  onClose,
  initialTab,
  autoVincular,
  onRequestDeleteAccount,
}: Omit<AccountSettingsModalProps, 'open'>) {
  const [active, setActive] = useState(sectionAt(initialTab));
  const { selectedWorkspaceId } = useWorkspace();
  return (
    <ModalConSecciones
      open
      onClose={onClose}
      icon={UserCog}
      title={traducir('Configuración de cuenta')}
      headerExtra={<small className={styles.version}>{versionText()}</small>}
      items={SHOWN}
      active={active}
      onSelect={setActive}
      width={920}
      height="min(680px, 90 * var(--vh))"
    >
      <div className={styles.page}>
        {active === 'profile' && (
          <>
            <InsigniasDeRol />
            <NameSetting />
            <SeccionPomodoro />
            <SeccionTuVoz
              onRegistrar={() => {
                onClose();
                sendWindowEvent('qv:abrir-mi-voz');
              }}
            />
            <SeccionTuEnergia />
          </>
        )}
        {active === 'appearance' && (
          <>
            <section>
              <h3>{traducir('Apariencia')}</h3>
              <AppearanceSettings />
            </section>
            <LanguageSetting />
          </>
        )}
        {active === 'storage' && <UsoDeAlmacenamiento />}
        {active === 'mcp' && selectedWorkspaceId && (
          <McpConnectorPanel workspaceId={selectedWorkspaceId} />
        )}
        {active === 'notifications' && (
          <>
            <AjustesDeAvisos />
            <AppDelTelefonoQR />
            {IS_NATIVE && (
              <AvisoSoloDesdeLaWeb que={traducir('WhatsApp y Telegram se vinculan desde la web')} />
            )}
          </>
        )}
        {active === 'messaging' && <Mensajeria autoVincular={autoVincular} />}
        {active === 'advanced' && <DatosDelDispositivo />}
        {active === 'security' && (
          <>
            <p className={styles.help}>
              {traducir(
                'Quién puede entrar a tu cuenta, cómo llevarte tus datos y cómo irte del todo.',
              )}
            </p>
            {measuresHere() && <MeasurementConsentSettings />}
            <InterruptorDeBloqueo />
            <VerificacionEnDosPasos />
            <ExportarCuenta />
            <section className={styles.card}>
              <h3>{traducir('Eliminar cuenta')}</h3>
              <p>
                {traducir(
                  'Borra tu perfil, tus espacios de trabajo y todos tus archivos de forma permanente. No se puede deshacer.',
                )}
              </p>
              <Button variant="danger" size="sm" onClick={onRequestDeleteAccount}>
                {traducir('Eliminar cuenta')}
              </Button>
            </section>
          </>
        )}
      </div>
    </ModalConSecciones>
  );
}

function versionText(): string {
  const app = desktopBridge()?.appVersion;
  return `web v${WEB_VERSION}${app ? ` · app v${app}` : ''}`;
}

function Mensajeria({ autoVincular }: Pick<AccountSettingsModalProps, 'autoVincular'>) {
  const { token } = useAuth();
  const { theme } = useTheme();
  const { userWorkspaces, selectedWorkspaceId } = useWorkspace();
  return (
    <CanalesDeChat
      themeToUse={theme}
      token={token}
      workspaces={userWorkspaces}
      defaultWorkspaceId={selectedWorkspaceId}
      autoVincular={autoVincular}
    />
  );
}
