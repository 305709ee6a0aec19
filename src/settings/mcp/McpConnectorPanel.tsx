/*
 * Shows the address to connect to, the tools to choose from, the guide of the chosen one and the
 * connections that exist. It calls `useTokens` once and passes the result to both the guide and
 * the list, so the two work on the same tokens, error and progress. A new token is shown by the
 * panel itself only when the open guide isn't already showing it.
 */
import { useState } from 'react';
import { traducir } from '../../i18n';
import { BotonCopiar } from '../../ui/kit';
import { Conexiones } from './Conexiones';
import { guiaDeToken } from './connections';
import { MCP_ENDPOINT_URL } from './endpoint';
import { GuiaDeConexion } from './GuiaDeConexion';
import { McpConnectorGuides } from './guides';
import { Logos } from './Logos';
import styles from './Mcp.module.css';
import { TokenNuevo } from './TokenNuevo';
import { useTokens } from './useTokens';

/** Lets outside tools read and write in the workspace, each in its own way. */
export function McpConnectorPanel({ workspaceId }: { workspaceId: string }) {
  // Held here and not in the guide, whose `key` makes it start afresh with each tool: a new token
  // kept there would be lost on choosing another one.
  const tokens = useTokens(workspaceId);
  // The id of the open guide. Pressing the same tool again sets it back to null, which closes the
  // guide.
  const [chosen, setChosen] = useState<string | null>(null);
  const guia = McpConnectorGuides.find(({ id }) => id === chosen);
  const { fresh, error } = tokens;
  // The mode counts because only guides in token mode show a token. An `mcp` token named "Claude"
  // belongs to the `claude` guide, which works by signing in, so after regenerating it the token
  // appears at the end of the panel even with that guide open.
  const isShownAbove = fresh !== null && guia?.modo === 'token' && guiaDeToken(fresh) === guia;
  return (
    <div className={styles.panel}>
      <section className={styles.head}>
        <Logos names={['mcp']} size={34} />
        <div>
          <h3>{traducir('Conectá tu workspace a tu herramienta de IA')}</h3>
          <p>
            {traducir(
              'Notas, tareas, documentos, recaps y el Atlas, disponibles para consultar y editar desde Claude, ChatGPT, Gemini o tus automatizaciones.',
            )}
          </p>
          <div className={styles.secret}>
            <code>{MCP_ENDPOINT_URL}</code>
            <BotonCopiar texto={MCP_ENDPOINT_URL} />
          </div>
        </div>
      </section>

      <section>
        <h3>{traducir('¿Dónde lo querés usar?')}</h3>
        <div className={styles.tools}>
          {McpConnectorGuides.map(({ id, nombre, logo, logosExtra = [], modo }) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === chosen}
              onClick={() => setChosen(id === chosen ? null : id)}
            >
              <Logos names={[logo, ...logosExtra]} />
              <strong>{nombre}</strong>
              <small>{modo === 'oauth' ? traducir('Sin token') : traducir('Con token')}</small>
            </button>
          ))}
        </div>
      </section>

      {guia && <GuiaDeConexion key={guia.id} guia={guia} tokens={tokens} />}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <Conexiones tokens={tokens} />
      {fresh && !isShownAbove && (
        <TokenNuevo
          titulo={`${traducir('✓ Token nuevo para')} ${fresh.name}: ${traducir('copialo ahora, no se vuelve a mostrar.')}`}
          token={fresh.token}
        />
      )}
    </div>
  );
}
