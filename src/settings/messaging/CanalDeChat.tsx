import { traducir } from '../../i18n';
import styles from './CanalesDeChat.module.css';
import { ChatVinculado } from './ChatVinculado';
import type { CanalDeChatProps } from './canales';
import { PasosParaVincular } from './PasosParaVincular';

export function CanalDeChat({ autoCode, themeToUse, workspaces, ...canal }: CanalDeChatProps) {
  const { channel, state } = canal;
  const Icon = channel.icon;
  return (
    <section className={styles.channel} aria-label={channel.name}>
      <h4>
        <span className={styles.icon} style={{ background: channel.color }}>
          <Icon size={14} aria-hidden="true" />
        </span>
        {channel.name}
      </h4>
      {!state?.configured && (
        <p className={styles.help}>
          {traducir(
            'Este canal todavía no está configurado en el servidor. Volvé cuando esté listo.',
          )}
        </p>
      )}
      {state?.linked ? (
        <ChatVinculado {...canal} state={state} themeToUse={themeToUse} workspaces={workspaces} />
      ) : (
        <PasosParaVincular {...canal} autoCode={autoCode} />
      )}
    </section>
  );
}
