/*
 * Draws the steps for connecting one tool, with the optional directory link, sample to paste and
 * closing note. For a guide in token mode it also shows a button that makes a token or, once there
 * is one, the token itself. Both come from the `tokens` object that the panel hands down: pressing
 * the button leads to a new `fresh` there, and the next render swaps the button for the token and
 * writes it into the sample.
 */
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { bringIntoView } from '../../ui/bringIntoView';
import { BotonCopiar } from '../../ui/kit';
import { guiaDeToken } from './connections';
import { TOKEN_PLACEHOLDER } from './endpoint';
import type { McpConnectorGuide } from './guides';
import { Logos } from './Logos';
import styles from './Mcp.module.css';
import { TokenNuevo } from './TokenNuevo';
import type { Tokens } from './useTokens';

/**
 * Shared by the guide and its button. `guia` must be the very object listed in
 * `McpConnectorGuides`, not a copy, because both components compare it by identity with what
 * `guiaDeToken` returns.
 */
interface GuiaProps {
  guia: McpConnectorGuide;
  tokens: Tokens;
}

/** How to connect the tool that was chosen, step by step. */
export function GuiaDeConexion({ guia, tokens }: GuiaProps) {
  const { logo, nombre, modo, pasos, directorio, bloque, aviso } = guia;
  const { fresh } = tokens;
  // Null unless the new token belongs to the guide on screen. A fresh `mcp` token named "Cursor"
  // fills the Cursor guide, while the n8n guide still shows its button and the placeholder.
  const token = fresh && guiaDeToken(fresh) === guia ? fresh.token : null;
  // Guides without `bloque` give undefined here, and the sample with its copy button is left out.
  const block = bloque?.(token ?? TOKEN_PLACEHOLDER);
  return (
    <section ref={bringIntoView} className={styles.guide}>
      <header>
        <Logos names={[logo]} size={24} />
        <h3>
          {traducir('Conectar')} {nombre}
        </h3>
      </header>
      <p>
        {modo === 'oauth'
          ? traducir('Va por inicio de sesión: no hay ningún token que copiar.')
          : traducir('Va con un token: se genera acá y se pega en la herramienta.')}
      </p>
      <ol>
        {pasos.map(([titulo, texto]) => (
          <li key={titulo}>
            <strong>{titulo}.</strong> <WithBold text={texto} />
          </li>
        ))}
      </ol>
      {directorio && (
        <a
          href={directorio.url}
          target="_blank"
          rel="noopener noreferrer"
          className={styles.directory}
        >
          <Logos names={[logo]} size={16} />
          {directorio.texto} →
        </a>
      )}
      {modo === 'token' &&
        (token ? (
          <TokenNuevo
            titulo={traducir('✓ Token creado: copialo ahora, no se vuelve a mostrar.')}
            token={token}
          />
        ) : (
          <Generar guia={guia} tokens={tokens} />
        ))}
      {block && (
        <div className={styles.block}>
          <pre>{block}</pre>
          <BotonCopiar texto={block} />
        </div>
      )}
      {aviso && <p>{aviso}</p>}
    </section>
  );
}

/**
 * `making` holds a single id, of a guide or of a token being regenerated. The button is busy when
 * that id is its own guide's and disabled when it is another, so a second token can't be started
 * from here in the meantime.
 */
function Generar({ guia, tokens: { tokens, making, generar } }: GuiaProps) {
  // The type is tested too because `guiaDeToken` sends every other type to `otros`; without the
  // test, clipper tokens would be counted under that guide.
  const own = tokens.filter((token) => token.token_type === 'mcp' && guiaDeToken(token) === guia);
  const prefixes = own.map(({ token_prefix }) => `${token_prefix}…`).join(', ');
  return (
    <div className={styles.generate}>
      <Button
        size="sm"
        variant="primary"
        busy={making === guia.id}
        disabled={making !== null && making !== guia.id}
        onClick={() => generar(guia)}
      >
        {`${traducir('Generar token para')} ${guia.nombre}`}
      </Button>
      {own.length > 0 && (
        <span>
          {traducir('Ya tenés')} {own.length === 1 ? traducir('uno') : own.length} ({prefixes}).{' '}
          {traducir('El valor completo sólo se ve al crearlo.')}
        </span>
      )}
    </div>
  );
}

/** A text whose parts between double asterisks are bold. */
function WithBold({ text }: { text: string }) {
  // Splitting "Tocá **Conectar**, entrás" gives "Tocá ", "Conectar" and ", entrás", so the odd
  // places are the bold ones. A text that opens with asterisks yields an empty first part, which
  // keeps the count right. The markers must come in pairs, and the bold parts of one text must
  // differ, since each is its own key.
  return text
    .split('**')
    .map((part, index) => (index % 2 === 1 ? <strong key={part}>{part}</strong> : part));
}
