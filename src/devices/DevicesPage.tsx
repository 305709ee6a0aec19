import { Info, Pencil } from 'lucide-react';
import { useCallback, useEffect, useState } from 'react';
import { deviceApi } from '../backend/calls/devices';
import { useAuth } from '../backend/session';
import { escribirFecha, traducir } from '../i18n';
import type { Device } from '../records/device';
import { Button, IconButton } from '../ui/Button';
import { ConfirmarAccionModal } from '../ui/kit';
import { Logo } from '../ui/Logo';
import { Spinner } from '../ui/Spinner';
import { ForcedLightThemeProvider } from '../ui/theme';
import { DeviceInfoDialog } from './DeviceInfoDialog';
import { DeviceSetupWizard } from './DeviceSetupWizard';
import { DevicesUserMenu } from './DevicesUserMenu';
import styles from './devices.module.css';
import { RenameDeviceDialog } from './RenameDeviceDialog';

/** The devices that the person has set up. It is light whatever they chose for the workspace. */
export function DevicesPage() {
  const { user, loading } = useAuth();
  return (
    <ForcedLightThemeProvider>
      <div className={styles.page}>
        {user ? (
          <Devices />
        ) : (
          <div className={styles.empty}>
            {loading ? (
              <Spinner size="lg" label="Cargando..." />
            ) : (
              <>
                <h1>{traducir('Acceso Requerido')}</h1>
                <p>{traducir('Por favor iniciá sesión para acceder a tus dispositivos.')}</p>
              </>
            )}
          </div>
        )}
      </div>
    </ForcedLightThemeProvider>
  );
}

/** What lies over the page. */
type Dialog = { what: 'add' } | { what: 'rename' | 'info' | 'remove'; device: Device };

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

function Devices() {
  const [devices, setDevices] = useState<Device[] | null>(null);
  const [isReading, setReading] = useState(true);
  const [error, setError] = useState('');
  const [dialog, setDialog] = useState<Dialog | null>(null);
  const close = () => setDialog(null);

  const read = useCallback(async () => {
    setReading(true);
    setError('');
    try {
      setDevices(await deviceApi.getDevices());
    } catch (failure) {
      setError(`Error al cargar dispositivos: ${messageOf(failure)}`);
    } finally {
      setReading(false);
    }
  }, []);
  useEffect(() => void read(), [read]);

  const rename = async (device: Device, alias: string) => {
    try {
      await deviceApi.updateDevice(device.id, { alias });
      setDevices(
        (all) => all?.map((one) => (one.id === device.id ? { ...one, alias } : one)) ?? all,
      );
      close();
    } catch (failure) {
      setError(`Error al actualizar dispositivo: ${messageOf(failure)}`);
    }
  };
  const remove = async ({ id }: Device) => {
    try {
      await deviceApi.deleteDevice(id);
      setDevices((all) => all?.filter((one) => one.id !== id) ?? all);
      close();
    } catch (failure) {
      setError(`Error al eliminar dispositivo: ${messageOf(failure)}`);
    }
  };

  return (
    <>
      <header className={styles.top}>
        <Logo dark={false} />
        <DevicesUserMenu />
      </header>
      <main className={styles.main}>
        <h1>{traducir('Mis Dispositivos')}</h1>
        <p>{traducir('Gestioná tus dispositivos Bluetooth')}</p>
        {error && (
          <p role="alert" className={styles.message}>
            {error}
          </p>
        )}
        <Button variant="primary" onClick={() => setDialog({ what: 'add' })}>
          {traducir('+ Agregar Dispositivo')}
        </Button>
        {isReading && <Spinner label={traducir('Cargando dispositivos...')} />}
        {!isReading && devices?.length === 0 && (
          <div className={styles.empty}>
            <h2>{traducir('Sin dispositivos registrados')}</h2>
            <p>{traducir('Aún no tenés ningún dispositivo configurado')}</p>
          </div>
        )}
        <ul className={styles.cards}>
          {!isReading &&
            devices?.map((device) => (
              <DeviceCard
                key={device.id}
                device={device}
                onOpen={(what) => setDialog({ what, device })}
              />
            ))}
        </ul>
      </main>
      {dialog?.what === 'add' && (
        <DeviceSetupWizard
          onClose={close}
          onSuccess={() => {
            close();
            void read();
          }}
        />
      )}
      {dialog?.what === 'rename' && (
        <RenameDeviceDialog
          alias={dialog.device.alias}
          onClose={close}
          onSave={(alias) => rename(dialog.device, alias)}
        />
      )}
      {dialog?.what === 'info' && <DeviceInfoDialog device={dialog.device} onClose={close} />}
      {dialog?.what === 'remove' && (
        <ConfirmarAccionModal
          isOpen
          title={traducir('Eliminar dispositivo')}
          message={traducir('Esta acción no se puede deshacer.')}
          itemName={dialog.device.alias || dialog.device.name || 'Dispositivo'}
          onConfirm={() => remove(dialog.device)}
          onCancel={close}
        />
      )}
    </>
  );
}

interface DeviceCardProps {
  device: Device;
  onOpen: (what: 'rename' | 'info' | 'remove') => void;
}

const DeviceCard = ({ device, onOpen }: DeviceCardProps) => (
  <li>
    <div>
      <h2>
        {device.alias}
        <IconButton label={traducir('Editar nombre')} size="sm" onClick={() => onOpen('rename')}>
          <Pencil size={13} />
        </IconButton>
        <IconButton label={traducir('Ver información')} size="sm" onClick={() => onOpen('info')}>
          <Info size={13} />
        </IconButton>
      </h2>
      <p>
        <span>
          MAC: <code>{device.mac_address.slice(-8)}</code>
        </span>
        {device.wifi_ssid && <span>WiFi: {device.wifi_ssid}</span>}
        <span>Reg: {escribirFecha(device.created_at, { day: 'numeric', month: 'short' })}</span>
      </p>
    </div>
    <Button size="sm" variant="danger" onClick={() => onOpen('remove')}>
      {traducir('Eliminar')}
    </Button>
  </li>
);
