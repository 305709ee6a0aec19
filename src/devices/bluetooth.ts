/** As much of Web Bluetooth as setting up a device takes: the browser's own types don't have it yet. */
export interface Characteristic extends EventTarget {
  value?: DataView;
  readValue(): Promise<DataView>;
  writeValue(value: BufferSource): Promise<void>;
  startNotifications(): Promise<Characteristic>;
  stopNotifications(): Promise<Characteristic>;
}

interface Service {
  getCharacteristic(uuid: string): Promise<Characteristic>;
}

export interface BluetoothDevice {
  id: string;
  name?: string;
  gatt?: { connect(): Promise<{ getPrimaryService(uuid: string): Promise<Service> }> };
}

interface Bluetooth {
  requestDevice(options: {
    acceptAllDevices: true;
    optionalServices: string[];
  }): Promise<BluetoothDevice>;
}

export const PROVISIONING_SERVICE_UUID = '0000180a-0000-1000-8000-00805f9b34fb';
const SCAN_LIST_CHARACTERISTIC_UUID = '00002a1c-0000-1000-8000-00805f9b34fb';
const STATUS_CHARACTERISTIC_UUID = '00002a19-0000-1000-8000-00805f9b34fb';

export async function chooseDevice(): Promise<BluetoothDevice> {
  const { bluetooth } = navigator as Navigator & { bluetooth?: Bluetooth };
  if (!bluetooth) throw new Error('Este navegador no tiene Bluetooth. Probá con Chrome o Edge.');
  return bluetooth.requestDevice({
    acceptAllDevices: true,
    optionalServices: [PROVISIONING_SERVICE_UUID],
  });
}

export interface DeviceChannel {
  scanList: Characteristic;
  status: Characteristic;
}

export async function openChannel({ gatt }: BluetoothDevice): Promise<DeviceChannel> {
  if (!gatt) throw new Error('Device connection lost');
  const server = await gatt.connect();
  const service = await server.getPrimaryService(PROVISIONING_SERVICE_UUID);
  const scanList = await service.getCharacteristic(SCAN_LIST_CHARACTERISTIC_UUID);
  const status = await service.getCharacteristic(STATUS_CHARACTERISTIC_UUID);
  await status.startNotifications();
  return { scanList, status };
}

const decoder = new TextDecoder();
const textOf = (value: DataView | undefined) => (value ? decoder.decode(value) : '');

const CHANGED = 'characteristicvaluechanged';

/** Hears each text that the device sends. Returns the function that stops. */
function hearTexts(from: Characteristic, hear: (text: string) => void): () => void {
  const listener = () => hear(textOf(from.value));
  from.addEventListener(CHANGED, listener);
  return () => from.removeEventListener(CHANGED, listener);
}

const POLL_MS = 15_000;

/** Hears the networks that the device sees, or asks for them where it doesn't tell by itself. */
export function followScanList(from: Characteristic, hear: (text: string) => void): () => void {
  let isOver = false;
  let stop = () => {};
  const poll = async () => {
    if (isOver) return;
    await from.readValue().then(
      (value) => hear(textOf(value)),
      (error) => console.error('Error al leer WiFis:', error),
    );
    const timer = setTimeout(poll, POLL_MS);
    stop = () => clearTimeout(timer);
  };
  const stopHearing = hearTexts(from, hear);
  from.startNotifications().then(
    () => {
      stop = () => void from.stopNotifications().catch(() => {});
      if (isOver) stop();
    },
    () => void poll(),
  );
  return () => {
    isOver = true;
    stopHearing();
    stop();
  };
}

const CONNECTED = 'CONNECTED:';
const ANSWER_WITHIN_MS = 15_000;

export type Answer =
  { kind: 'connected'; deviceId: string } | { kind: 'refused' } | { kind: 'silent' };

/**
 * Hands a device its network and password, and waits for what it says to them. The attempt has its own timer
 * and listener, so that a later one is another matter.
 */
export async function sendCredentials(
  status: Characteristic,
  ssid: string,
  password: string,
): Promise<Answer> {
  let stop = () => {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  const answer = new Promise<Answer>((resolve) => {
    stop = hearTexts(status, (said) => {
      const text = said.trim();
      if (text === 'ERROR') resolve({ kind: 'refused' });
      if (text.startsWith(CONNECTED)) {
        resolve({ kind: 'connected', deviceId: text.slice(CONNECTED.length).trim() });
      }
    });
    timer = setTimeout(() => resolve({ kind: 'silent' }), ANSWER_WITHIN_MS);
  });
  try {
    await status.writeValue(new TextEncoder().encode(`${ssid},${password}`)).catch((error) => {
      // Some take it all the same.
      if (error?.name !== 'NotSupportedError') throw error;
    });
    return await answer;
  } finally {
    clearTimeout(timer);
    stop();
  }
}
