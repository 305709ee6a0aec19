import { useState } from 'react';
import { LARGO_MINIMO_DE_CODIGO, normalizarCodigoDeVinculo } from '../../backend/messagingLink';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import styles from './CanalesDeChat.module.css';
import type { CanalDeChatProps } from './canales';

type PasosProps = Pick<CanalDeChatProps, 'channel' | 'state' | 'busy' | 'run' | 'autoCode'>;

export function PasosParaVincular({ channel, state, busy, run, autoCode }: PasosProps) {
  const [code, setCode] = useState(autoCode);
  const canSend = !busy && code.length >= LARGO_MINIMO_DE_CODIGO;
  const verificar = () => run(channel.key, 'verify', code);
  return (
    <ol className={styles.steps}>
      <li>
        {traducir('Escribile al bot cualquier cosa. Te contesta con un código de 6 números.')}
        {state?.deepLink && (
          <a
            href={state.deepLink}
            target="_blank"
            rel="noopener noreferrer"
            className={styles.open}
            style={{ background: channel.color }}
          >
            {traducir('Abrir')} {channel.name}
          </a>
        )}
        {state?.botHandle && (
          <p className={styles.help}>
            {traducir('O abrilo a mano:')} <strong>{state.botHandle}</strong>
          </p>
        )}
      </li>
      <li>
        {traducir('Pegá acá el código que te contestó.')}
        <div className={styles.code}>
          <TextInput
            value={code}
            placeholder="ABCD2345"
            autoComplete="one-time-code"
            aria-label={traducir('Pegá acá el código que te contestó.')}
            onChange={(event) => setCode(normalizarCodigoDeVinculo(event.target.value))}
            onKeyDown={(event) => {
              if (event.key === 'Enter' && canSend) verificar();
            }}
          />
          <Button variant="primary" disabled={!canSend || !state?.configured} onClick={verificar}>
            {busy ? '...' : traducir('Verificar')}
          </Button>
        </div>
      </li>
    </ol>
  );
}
