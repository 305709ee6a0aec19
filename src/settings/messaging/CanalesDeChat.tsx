import { useEffect, useState } from 'react';
import {
  messagingCode,
  messagingLinkSetWorkspace,
  messagingLinkStatus,
  messagingLinkUnlink,
  messagingLinkVerify,
} from '../../backend/calls/workspaces';
import type { VinculoDeMensajeria } from '../../backend/messagingLink';
import { traducir } from '../../i18n';
import type { MessagingChannel } from '../../records/messaging';
import { CANALES_DE_CHAT } from '../../ui/chatChannels';
import { DialogoDeConfirmacion } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { textoDeError } from '../../ui/textoDeError';
import type { ThemePalette } from '../../ui/theme';
import { CanalDeChat } from './CanalDeChat';
import styles from './CanalesDeChat.module.css';
import type { AccionDeCanal, EjecutarEnCanal, EstadoDeCanales, WorkspaceDeChat } from './canales';

interface Hallado {
  channel: MessagingChannel;
  code: string;
  account: string;
}

interface CanalesDeChatProps {
  themeToUse: ThemePalette;
  token: string | null;
  workspaces: readonly WorkspaceDeChat[];
  defaultWorkspaceId: string | null;
  /** Fills in its code. Anybody can write such a link, so only the person sends the code. */
  autoVincular?: VinculoDeMensajeria | null;
}

/** Links the person's chats to the bot that writes into their notes. */
export function CanalesDeChat({
  themeToUse,
  token,
  workspaces,
  defaultWorkspaceId,
  autoVincular,
}: CanalesDeChatProps) {
  const [estados, setEstados] = useState<EstadoDeCanales | null>(null);
  const [ocupados, setOcupados] = useState<Partial<Record<MessagingChannel, boolean>>>({});
  const [error, setError] = useState('');
  /** The chat whose code was typed, until the person says that it is theirs. */
  const [hallado, setHallado] = useState<Hallado | null>(null);

  useEffect(() => {
    let isCurrent = true;
    const show = (reply: EstadoDeCanales, failure = '') => {
      if (!isCurrent) return;
      setEstados(reply);
      if (failure) setError(failure);
    };
    const noStatus = traducir('No se pudo cargar el estado de tus chats.');
    setError('');
    messagingLinkStatus(token).then(
      (reply) => show(reply ?? {}, reply ? '' : noStatus),
      (failure) => show({}, textoDeError(failure, noStatus)),
    );
    return () => {
      isCurrent = false;
    };
  }, [token]);

  const enviar = (channel: MessagingChannel, [action, value]: AccionDeCanal) => {
    if (action === 'verify')
      return messagingLinkVerify(channel, value, defaultWorkspaceId ?? '', token);
    if (action === 'workspace') return messagingLinkSetWorkspace(channel, value, token);
    return messagingLinkUnlink(channel, token);
  };
  const during = async (channel: MessagingChannel, work: () => Promise<void>) => {
    setOcupados((others) => ({ ...others, [channel]: true }));
    setError('');
    try {
      await work();
    } catch (failure) {
      setError(textoDeError(failure, traducir('Algo salió mal.')));
    }
    setOcupados((others) => ({ ...others, [channel]: false }));
  };
  const ejecutar: EjecutarEnCanal = (channel, ...accion) =>
    during(channel, async () => {
      const reply = await enviar(channel, accion);
      if (!reply) throw new Error();
      setEstados(reply);
    });
  const run: EjecutarEnCanal = (channel, ...accion) => {
    const [action, code] = accion;
    if (action !== 'verify') return ejecutar(channel, ...accion);
    return during(channel, async () => {
      const chat = await messagingCode(channel, code, token);
      if (!chat) throw new Error();
      setHallado({ channel, code, account: chat.account });
    });
  };

  return (
    <>
      <section>
        <h3>{traducir('Tus chats')}</h3>
        <p className={styles.help}>
          {traducir(
            'Mandale un mensaje al bot y queda en tu nota del día. También podés crear tasks, ver lo que vence hoy, buscar en tu workspace y preguntarle al asistente.',
          )}
        </p>
      </section>
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      {!estados && <Spinner label={traducir('Cargando…')} />}
      {estados &&
        CANALES_DE_CHAT.map((channel) => (
          <CanalDeChat
            key={channel.key}
            channel={channel}
            state={estados[channel.key]}
            themeToUse={themeToUse}
            workspaces={workspaces}
            busy={Boolean(ocupados[channel.key])}
            run={run}
            autoCode={autoVincular?.canal === channel.key ? autoVincular.codigo : ''}
          />
        ))}
      {hallado && (
        <DialogoDeConfirmacion
          isOpen
          title={traducir('¿Es tu chat «{{nombre}}»?', { nombre: hallado.account })}
          message={traducir(
            'Quien escribe en ese chat va a poder leer y cambiar lo de tu workspace. Vinculalo sólo si el código te lo dio el bot a vos.',
          )}
          confirmLabel={traducir('Es mío: vincular')}
          onConfirm={() => {
            setHallado(null);
            ejecutar(hallado.channel, 'verify', hallado.code);
          }}
          onCancel={() => setHallado(null)}
        />
      )}
      <section className={styles.card}>
        <h4>{traducir('Escribile al bot')}</h4>
        <ul>
          <li>{traducir('Cualquier texto → se guarda en tu nota de hoy')}</li>
          <li>{traducir('tarea mandar la propuesta a Acme viernes')}</li>
          <li>{traducir('hoy · pendientes · buscar contrato Acme · recap')}</li>
          <li>{traducir('? ¿en qué quedamos con Acme? → le pregunta al asistente')}</li>
        </ul>
      </section>
    </>
  );
}
