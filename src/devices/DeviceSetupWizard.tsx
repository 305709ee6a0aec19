import { Check, CircleAlert, Radio, Star } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { traducir } from '../i18n';
import { Button } from '../ui/Button';
import { DialogFrame } from '../ui/DialogFrame';
import { Field, PasswordInput, TextInput } from '../ui/Field';
import { SearchField } from '../ui/SearchField';
import { Spinner } from '../ui/Spinner';
import styles from './devices.module.css';
import type { WifiNetwork } from './scanList';
import { type Step, useProvisioning } from './useProvisioning';

interface DeviceSetupWizardProps {
  onClose: () => void;
  onSuccess: () => void;
}

const HEADINGS: Partial<Record<Step, [number, string]>> = {
  scan: [1, 'Seleccionar Dispositivo'],
  connecting: [2, 'Conectando...'],
  wifi: [3, 'Configurar WiFi'],
  sending: [4, 'Registrando Dispositivo'],
};

/** Puts a new device on the person's network. It is left by its own buttons alone. */
export function DeviceSetupWizard({ onClose, onSuccess }: DeviceSetupWizardProps) {
  const setup = useProvisioning(onSuccess);
  // A device that refuses them, or says nothing, leaves them there to be put right.
  const [credentials, setCredentials] = useState({ name: '', ssid: '', password: '' });
  const { step } = setup;
  const [number, title] = HEADINGS[step] ?? [];
  return (
    <DialogFrame label={title ?? traducir('Agregar dispositivo')} className={styles.wizard}>
      {number && (
        <header>
          <h2>{title}</h2>
          <small>
            {traducir('Paso')} {number}/4
          </small>
          <progress max={4} value={number} aria-hidden="true" />
        </header>
      )}
      {step === 'scan' && <Scan {...setup} onClose={onClose} />}
      {step === 'connecting' && (
        <Waiting
          icon={<Radio size={30} />}
          title={traducir('Estableciendo conexión Bluetooth...')}
          text={traducir('Tu dispositivo está buscando la señal de emparejamiento.')}
          there={traducir('Se está estableciendo el canal de comunicación.')}
          here={traducir('Preparando para recibir credenciales de WiFi.')}
        />
      )}
      {step === 'wifi' && (
        <WifiForm
          {...setup}
          credentials={credentials}
          onChange={(change) => setCredentials((before) => ({ ...before, ...change }))}
        />
      )}
      {step === 'sending' && (
        <Waiting
          icon={<Spinner size="lg" />}
          title={traducir('Registrando dispositivo...')}
          text={traducir('Esto puede tomar unos segundos.')}
          there={traducir('Recibiendo las credenciales WiFi e intentando conectarse a la red.')}
          here={traducir(
            'Se está creando el registro del dispositivo en quorvanelle. Una vez conectado, vas a poder controlarlo desde acá.',
          )}
        />
      )}
      {step === 'error' && (
        <Outcome
          icon={<CircleAlert size={34} />}
          title={traducir('Las credenciales WiFi no son correctas')}
          text={traducir(
            'El dispositivo no pudo conectarse a la red con los datos proporcionados.',
          )}
          foot={
            setup.countdown !== null &&
            `${traducir('Volviendo a la configuración en...')} ${setup.countdown}s`
          }
        />
      )}
      {step === 'success' && (
        <Outcome
          icon={<Check size={34} />}
          title={traducir('¡Dispositivo registrado!')}
          text={traducir(
            'Tu dispositivo se ha conectado exitosamente y está registrado en tu cuenta.',
          )}
          foot={traducir('Cerrando ventana en unos momentos...')}
        />
      )}
    </DialogFrame>
  );
}

type Setup = ReturnType<typeof useProvisioning>;

function Scan({
  device,
  isBusy,
  message,
  choose,
  connect,
  onClose,
}: Setup & { onClose: () => void }) {
  return (
    <>
      <p>
        {traducir('Buscá y seleccioná tu dispositivo Bluetooth para comenzar la configuración.')}
      </p>
      <Message text={message} />
      {device && (
        <button type="button" className={styles.found} onClick={() => void connect(device)}>
          <strong>{device.name || traducir('Sin nombre')}</strong>
          <small>{device.id}</small>
        </button>
      )}
      <div className={styles.actions}>
        <Button variant="quiet" onClick={onClose}>
          {traducir('Cancelar')}
        </Button>
        <Button variant="primary" disabled={isBusy} onClick={choose}>
          {isBusy ? 'Escaneando...' : traducir('Escanear')}
        </Button>
      </div>
    </>
  );
}

interface WifiFormProps extends Setup {
  credentials: Credentials;
  onChange: (change: Partial<Credentials>) => void;
}

type Credentials = Record<'name' | 'ssid' | 'password', string>;

function WifiForm({ credentials, onChange, ...setup }: WifiFormProps) {
  const { networks, isBusy, message, send, backToScan } = setup;
  const { name, ssid, password } = credentials;
  return (
    <form
      onSubmit={(event) => {
        event.preventDefault();
        void send(name, ssid, password);
      }}
    >
      <p>
        {traducir(
          'Poné un nombre para tu dispositivo y sus credenciales WiFi. El dispositivo se conectará a la red especificada.',
        )}
      </p>
      <Message text={message} />
      <Field
        label={`${traducir('Nombre del Dispositivo')} *`}
        hint={traducir('Este nombre aparecerá en tu lista de dispositivos.')}
      >
        <TextInput
          value={name}
          placeholder={traducir('Ej: Velmiro Mini')}
          autoComplete="off"
          onChange={({ target }) => onChange({ name: target.value })}
        />
      </Field>
      <Networks
        networks={networks}
        chosen={ssid}
        onChoose={(chosen) => onChange({ ssid: chosen })}
      />
      <Field label={`${traducir('Contraseña WiFi')} *`}>
        <PasswordInput
          value={password}
          placeholder={traducir('Tu contraseña WiFi')}
          autoComplete="off"
          onChange={({ target }) => onChange({ password: target.value })}
        />
      </Field>
      <div className={styles.actions}>
        <Button variant="quiet" onClick={backToScan}>
          {traducir('Volver al escaneo')}
        </Button>
        <Button type="submit" variant="primary" disabled={isBusy}>
          {isBusy ? traducir('Enviando configuración...') : traducir('Continuar')}
        </Button>
      </div>
    </form>
  );
}

interface NetworksProps {
  networks: readonly WifiNetwork[];
  chosen: string;
  onChoose: (ssid: string) => void;
}

function Networks({ networks, chosen, onChoose }: NetworksProps) {
  const [filter, setFilter] = useState('');
  const found = networks.filter(({ ssid }) => ssid.toLowerCase().includes(filter.toLowerCase()));
  return (
    <fieldset className={styles.networks}>
      <legend>{traducir('Red WiFi Disponible:')}</legend>
      <SearchField value={filter} label={traducir('Buscar red WiFi...')} onChange={setFilter} />
      <div>
        {networks.length === 0 && <p>{traducir('Escaneando redes...')}</p>}
        {networks.length > 0 && found.length === 0 && <p>{traducir('No se encontraron redes')}</p>}
        {found.map(({ ssid, rssi, isBestSignal }, index) => (
          <button
            // A network may be seen by several of its stations, equally strong.
            // biome-ignore lint/suspicious/noArrayIndexKey: they have nothing else to tell them apart.
            key={`${ssid} ${index}`}
            type="button"
            aria-pressed={ssid === chosen}
            data-best={isBestSignal || undefined}
            onClick={() => onChoose(ssid)}
          >
            <span>{ssid}</span>
            {isBestSignal && (
              <Star size={12} fill="currentColor" aria-label={traducir('Mejor señal')} />
            )}
            <small>
              {traducir('Señal:')} {rssi} dBm
            </small>
            {ssid === chosen && <Check size={14} aria-hidden="true" />}
          </button>
        ))}
      </div>
    </fieldset>
  );
}

const Message = ({ text }: { text: string }) =>
  text && (
    <p role="alert" className={styles.message}>
      {text}
    </p>
  );

interface WaitingProps {
  icon: ReactNode;
  title: string;
  text: string;
  /** What happens on the device, and in the account. */
  there: string;
  here: string;
}

const Waiting = ({ icon, title, text, there, here }: WaitingProps) => (
  <div className={styles.outcome} role="status">
    {icon}
    <h3>{title}</h3>
    <p>{text}</p>
    <dl>
      <dt>{traducir('En el dispositivo:')}</dt>
      <dd>{there}</dd>
      <dt>{traducir('En tu cuenta:')}</dt>
      <dd>{here}</dd>
    </dl>
  </div>
);

interface OutcomeProps extends Pick<WaitingProps, 'icon' | 'title' | 'text'> {
  foot: ReactNode;
}

const Outcome = ({ icon, title, text, foot }: OutcomeProps) => (
  <div className={styles.outcome} role="status">
    {icon}
    <h3>{title}</h3>
    <p>{text}</p>
    <small>{foot}</small>
  </div>
);
