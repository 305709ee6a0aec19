import { useState } from 'react';
import type { MessagingLinkState } from '../../backend/calls/workspaces';
import { traducir } from '../../i18n';
import { escribirFecha } from '../../i18n/dates';
import { Button } from '../../ui/Button';
import { tinte } from '../../ui/colours';
import { Checkbox } from '../../ui/Field';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import styles from './CanalesDeChat.module.css';
import type { CanalDeChatProps } from './canales';

type ChatVinculadoProps = Omit<CanalDeChatProps, 'autoCode' | 'state'> & {
  state: MessagingLinkState;
};

export function ChatVinculado(chat: ChatVinculadoProps) {
  const { channel, state, workspaces, busy, run } = chat;
  return (
    <>
      <div className={styles.account} style={{ background: tinte(channel.color) }}>
        <div>
          <strong>{state.account}</strong>
          <p>
            {traducir('Vinculado')} {escribirFecha(state.linkedAt, {})}
          </p>
        </div>
        <Button size="sm" disabled={busy} onClick={() => run(channel.key, 'unlink')}>
          {traducir('Desvincular')}
        </Button>
      </div>
      {workspaces.length > 1 && (
        <>
          <DondeEscribe {...chat} />
          <DondeConsulta {...chat} />
        </>
      )}
    </>
  );
}

function DondeEscribe({ channel, state, themeToUse, workspaces, busy, run }: ChatVinculadoProps) {
  // Shown at once, until a reply brings another state.
  const [elegido, setElegido] = useState({ id: state.workspaceId, state });
  return (
    <div>
      <h5>{traducir('Dónde escribe')}</h5>
      <SelectorDeOpciones
        theme={themeToUse}
        title={traducir('Dónde escribe')}
        opciones={workspaces.map(({ id, name }) => ({ id, label: name }))}
        valor={elegido.state === state ? elegido.id : state.workspaceId}
        disabled={busy}
        onChange={(id) => {
          setElegido({ id, state });
          run(channel.key, 'workspace', { workspace_id: id });
        }}
      />
      <p className={styles.help}>
        {traducir('Las notas, las tasks y lo que haga el asistente van acá.')}
      </p>
    </div>
  );
}

function DondeConsulta({ channel, state, workspaces, busy, run }: ChatVinculadoProps) {
  const { readAll, workspaceId } = state;
  const others = (state.readWorkspaceIds ?? []).filter((id) => id !== workspaceId);
  const leer = (read_all: boolean, read_workspace_ids: string[]) =>
    run(channel.key, 'workspace', { read_all, read_workspace_ids });
  return (
    <div className={styles.scope}>
      <h5>{traducir('Dónde puede consultar')}</h5>
      <Checkbox checked={readAll} disabled={busy} onChange={(all) => leer(all, [])}>
        {traducir('Todos mis workspaces')}
      </Checkbox>
      {!readAll &&
        workspaces.map(({ id, name }) => {
          const writes = id === workspaceId;
          return (
            <Checkbox
              key={id}
              checked={writes || others.includes(id)}
              disabled={busy || writes}
              onChange={(reads) =>
                leer(false, reads ? [...others, id] : others.filter((other) => other !== id))
              }
            >
              {name} {writes && traducir('(donde escribe)')}
            </Checkbox>
          );
        })}
      <p className={styles.help}>{traducir('Alcance de hoy, pendientes, buscar y recap.')}</p>
    </div>
  );
}
