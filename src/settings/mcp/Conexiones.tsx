import { RefreshCw } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { ApiToken } from '../../records/apiToken';
import {
  BotonIconoGiratorio,
  ConfirmarAccionModal,
  mostrarError,
  NoSePudoLeer,
} from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { textoDeError } from '../../ui/textoDeError';
import { agruparConexiones, type Conexiones as Grupo } from './connections';
import { GrupoDeConexiones } from './GrupoDeConexiones';
import styles from './Mcp.module.css';
import { useGrants } from './useGrants';
import type { Tokens } from './useTokens';

/** What is connected by now, tool by tool, and how each is shown out. */
export function Conexiones({ tokens }: { tokens: Tokens }) {
  const grants = useGrants();
  /** A token that is to end, perhaps for a new one. */
  const [ending, end] = useState<{ token: ApiToken; isRenewed: boolean } | null>(null);
  const [older, setOlder] = useState<Grupo | null>(null);
  const groups = agruparConexiones(grants.grants, tokens.tokens);
  const isWaiting = grants.isPending || tokens.isPending;
  const isKnown = !grants.isError && !tokens.isError;

  const olderIds = (older?.grants ?? []).slice(1).map(({ client }) => client.id);
  const disconnect = (clientId: string) =>
    grants
      .disconnect([clientId])
      .catch((failure) =>
        mostrarError(textoDeError(failure, traducir('No se pudo completar. Probá de nuevo.'))),
      );
  return (
    <section className={styles.connections}>
      <header>
        <h3>{traducir('Tus conexiones')}</h3>
        <BotonIconoGiratorio
          Icono={RefreshCw}
          titulo={traducir('Actualizar')}
          girando={grants.isFetching}
          onClick={() => {
            void grants.refetch();
            void tokens.refetch();
          }}
        />
      </header>
      {grants.isError && (
        <p role="alert" className={styles.error}>
          {traducir('No pudimos leer las apps conectadas:')}{' '}
          {textoDeError(grants.error, traducir('No se pudo cargar.'))}
        </p>
      )}
      {tokens.isError && (
        <NoSePudoLeer
          texto={traducir('No pudimos leer tus tokens.')}
          onReintentar={tokens.refetch}
        />
      )}
      {groups.map((group) => (
        <GrupoDeConexiones
          key={group.guia.id}
          group={group}
          leaving={grants.leaving}
          making={tokens.making}
          onDesconectar={disconnect}
          onDesconectarAnteriores={() => setOlder(group)}
          onRegenerar={(token) => end({ token, isRenewed: true })}
          onRevocar={(token) => end({ token, isRenewed: false })}
        />
      ))}
      {groups.length === 0 && isWaiting && <Spinner />}
      {groups.length === 0 && !isWaiting && isKnown && (
        <p>{traducir('Todavía no conectaste nada. Elegí una herramienta de arriba.')}</p>
      )}
      <ConfirmarAccionModal
        isOpen={ending !== null}
        title={
          ending?.isRenewed ? traducir('¿Regenerar el token?') : traducir('¿Revocar el token?')
        }
        message={traducir('Lo que esté usando este token deja de funcionar al instante.')}
        itemName={ending && `${ending.token.name} (${ending.token.token_prefix}…)`}
        primaryButtonLabel={ending?.isRenewed ? traducir('Regenerar token') : traducir('Revocar')}
        onConfirm={async () => {
          if (ending?.isRenewed) void tokens.regenerar(ending.token);
          else if (ending) await tokens.revocar(ending.token);
          end(null);
        }}
        onCancel={() => end(null)}
      />
      <ConfirmarAccionModal
        isOpen={older !== null}
        title={traducir('¿Desconectar las conexiones anteriores?')}
        message={traducir(
          'Quedan de cada vez que volviste a conectar. La más reciente sigue funcionando; si alguna de estas era de otro aparato, ahí te va a pedir conectar de nuevo.',
        )}
        itemName={older && `${older.guia.nombre} · ${olderIds.length}`}
        primaryButtonLabel={traducir('Desconectar')}
        onConfirm={async () => {
          await grants.disconnect(olderIds);
          setOlder(null);
        }}
        onCancel={() => setOlder(null)}
      />
    </section>
  );
}
