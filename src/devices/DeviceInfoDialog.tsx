import { useQuery } from '@tanstack/react-query';
import { readDeviceInfo } from '../backend/calls/devices';
import { traducir } from '../i18n';
import type { Device } from '../records/device';
import { Button } from '../ui/Button';
import { DialogFrame } from '../ui/DialogFrame';
import { Spinner } from '../ui/Spinner';
import styles from './devices.module.css';

/** What the server knows of a device, as it says it. */
export function DeviceInfoDialog({ device, onClose }: { device: Device; onClose: () => void }) {
  const { data } = useQuery({
    queryKey: ['device info', device.mac_address],
    queryFn: () =>
      readDeviceInfo(device.mac_address).catch((error: Error) => `error=${error.message}`),
    gcTime: 0,
  });
  const title = traducir('Información del dispositivo');
  return (
    <DialogFrame label={title} className={styles.dialog} onClose={onClose}>
      <h2>{title}</h2>
      {data === undefined ? (
        <Spinner label={traducir('Cargando información del dispositivo...')} />
      ) : (
        <pre>{data}</pre>
      )}
      <div className={styles.actions}>
        <Button onClick={onClose}>{traducir('Cerrar')}</Button>
      </div>
    </DialogFrame>
  );
}
