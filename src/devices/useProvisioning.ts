/*
 * Keeps the state of a device's setup and moves it from step to step. A chosen device is
 * connected, its networks are listened for, the credentials are sent, and a good answer leads on
 * to registering it and then to onSuccess. Sending needs an earlier connect, which leaves the open
 * channel in a ref. What the screen draws is in the reducer, while refs hold the channel, the
 * timers and the attempt number by which send and the timers tell that they have been overtaken.
 */
import { useEffect, useReducer, useRef } from 'react';
import { deviceApi } from '../backend/calls/devices';
import { traducir } from '../i18n';
import {
  type BluetoothDevice,
  chooseDevice,
  type DeviceChannel,
  followScanList,
  openChannel,
  sendCredentials,
} from './bluetooth';
import { parseWifiScanList, type WifiNetwork } from './scanList';

export type Step = 'scan' | 'connecting' | 'wifi' | 'sending' | 'error' | 'success';

interface State {
  step: Step;
  device: BluetoothDevice | null;
  networks: WifiNetwork[];
  isBusy: boolean;
  message: string;
  countdown: number | null;
}

const START: State = {
  step: 'scan',
  device: null,
  networks: [],
  isBusy: false,
  message: '',
  countdown: null,
};

const BUSY_MS = 15_000;
const CLOSES_AFTER_MS = 2_000;
const COUNTDOWN = 10;

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** Leads a device to the person's network: found, connected, told the password, registered. */
export function useProvisioning(onSuccess: () => void) {
  // Changes are merged, so each call names only the fields it alters and the networks survive a
  // change of step.
  const [state, set] = useReducer(
    (before: State, change: Partial<State>) => ({ ...before, ...change }),
    START,
  );
  const channel = useRef<DeviceChannel>(null);
  const reportedId = useRef('');
  const stopScanList = useRef(() => {});
  const timers = useRef(new Set<ReturnType<typeof setTimeout>>());
  /** Another try makes what an earlier one still waits for void. */
  const attempt = useRef(0);

  useEffect(() => {
    // The set stays the same object, so timers added after mounting are cleared too.
    const waiting = timers.current;
    return () => {
      // Raising the number also makes a connection or answer still awaited return without going
      // on.
      attempt.current += 1;
      stopScanList.current();
      for (const timer of waiting) clearTimeout(timer);
    };
  }, []);
  const later = (act: () => void, ms: number) => {
    // The number is taken when the timer is set. One set during attempt 2 does nothing once
    // attempt 3 has begun.
    const mine = attempt.current;
    timers.current.add(setTimeout(() => mine === attempt.current && act(), ms));
  };

  async function choose() {
    set({ isBusy: true, message: '' });
    try {
      set({ device: await chooseDevice() });
    } catch (error) {
      // Whoever closes the browser's list has chosen nothing.
      const isClosed = (error as Error)?.name === 'NotFoundError';
      if (!isClosed) set({ message: traducir(messageOf(error)) });
    } finally {
      set({ isBusy: false });
    }
  }

  async function connect(device: BluetoothDevice) {
    attempt.current += 1;
    const mine = attempt.current;
    set({ device, isBusy: true, message: '', step: 'connecting' });
    try {
      const opened = await openChannel(device);
      // Checked before the channel is stored, so that an overtaken connection doesn't replace the
      // current one or start listening.
      if (mine !== attempt.current) return;
      channel.current = opened;
      stopScanList.current = followScanList(opened.scanList, (text) => {
        const networks = parseWifiScanList(text);
        // Null means the device said nothing, and the networks heard before stay on screen.
        if (networks) set({ networks });
      });
      set({ step: 'wifi' });
    } catch (error) {
      set({ step: 'scan', message: `Error: ${messageOf(error)}` });
    } finally {
      set({ isBusy: false });
    }
  }

  // Called with 10, it shows 10 down to 1, a second each, and at 0 returns to the WiFi step. Every
  // tick goes through later, so a new attempt ends the count.
  function countDown(seconds: number) {
    if (seconds < 1) return set({ step: 'wifi', message: '', countdown: null });
    set({ countdown: seconds });
    later(() => countDown(seconds - 1), 1_000);
  }

  async function register(typedName: string, ssid: string) {
    const { device } = state;
    const id = reportedId.current || device?.id || '';
    // With no typed name and no Bluetooth name, the id "AA:B1" gives "Device A:B1".
    const name = typedName || device?.name || `Device ${id.slice(-4)}`;
    try {
      await deviceApi.createDevice(id, name, ssid);
      set({ step: 'success' });
      later(onSuccess, CLOSES_AFTER_MS);
    } catch (error) {
      set({ step: 'wifi', message: `Error guardando dispositivo: ${messageOf(error)}` });
    }
  }

  async function send(name: string, ssid: string, password: string) {
    if (!ssid || !password) {
      // Returns before the attempt number is raised, so an incomplete form doesn't disturb a
      // running count or timer.
      return set({
        message: traducir('Por favor seleccioná una red WiFi de la lista e ingresá la contraseña'),
      });
    }
    attempt.current += 1;
    const mine = attempt.current;
    set({ isBusy: true, message: '', countdown: null, step: 'sending' });
    stopScanList.current();
    // The device tries for so long, whatever it has said.
    later(() => set({ isBusy: false }), BUSY_MS);
    try {
      if (!channel.current) throw new Error('Device connection lost');
      const answer = await sendCredentials(channel.current.status, ssid, password);
      // While the answer was awaited, the person may have gone back to the scan, and a late one
      // mustn't pull them out of it.
      if (mine !== attempt.current) return;
      if (answer.kind === 'silent') {
        return set({ step: 'wifi', message: 'Timeout: Device no responde', isBusy: false });
      }
      if (answer.kind === 'refused') {
        set({ step: 'error' });
        return countDown(COUNTDOWN);
      }
      reportedId.current = answer.deviceId || reportedId.current;
      await register(name, ssid);
    } catch (error) {
      if (mine !== attempt.current) return;
      set({ step: 'wifi', message: `Error: ${messageOf(error)}`, isBusy: false });
    }
  }

  function backToScan() {
    // Voids a pending answer, the countdown and the delayed onSuccess in one go.
    attempt.current += 1;
    stopScanList.current();
    set({ step: 'scan', message: '', isBusy: false, countdown: null });
  }

  return { ...state, choose, connect, send, backToScan };
}
