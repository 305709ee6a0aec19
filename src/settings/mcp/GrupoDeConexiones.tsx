import type { OAuthGrant } from '@supabase/supabase-js';
import { ChevronDown, ChevronRight, KeyRound, RefreshCw, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { escribirFecha, traducir } from '../../i18n';
import type { ApiToken } from '../../records/apiToken';
import { Button, IconButton } from '../../ui/Button';
import { BotonIconoGiratorio } from '../../ui/kit';
import type { Conexiones } from './connections';
import { Logos } from './Logos';
import styles from './Mcp.module.css';

interface GrupoProps {
  group: Conexiones;
  /** The program that is being shown out. */
  leaving: string | null;
  /** What a token is being made for. */
  making: string | null;
  onDesconectar: (clientId: string) => void;
  onDesconectarAnteriores: () => void;
  onRegenerar: (token: ApiToken) => void;
  onRevocar: (token: ApiToken) => void;
}

const dia = (date: string | null) => escribirFecha(date, { day: 'numeric', month: 'short' }) ?? '';

/** By what one tool is connected: the sign-in that it uses now, older ones, and tokens. */
export function GrupoDeConexiones({
  group,
  leaving,
  making,
  onDesconectar,
  onDesconectarAnteriores,
  onRegenerar,
  onRevocar,
}: GrupoProps) {
  const { guia, grants, tokens } = group;
  const [isOpen, setOpen] = useState(false);
  const [newest, ...older] = grants;
  const Arrow = isOpen ? ChevronDown : ChevronRight;
  const leave = ({ client }: OAuthGrant) => (
    <Button
      size="sm"
      busy={leaving === client.id}
      disabled={leaving !== null && leaving !== client.id}
      onClick={() => onDesconectar(client.id)}
    >
      {traducir('Desconectar')}
    </Button>
  );
  return (
    <div className={styles.group}>
      <h4>
        <Logos names={[guia.logo]} size={18} />
        {guia.nombre}
      </h4>
      <ul>
        {newest && (
          <li>
            <i className={styles.on} />
            <span>
              {traducir('Conectado')} · {traducir('desde el')} {dia(newest.granted_at)}
            </span>
            {leave(newest)}
          </li>
        )}
        {older.length > 0 && (
          <li>
            <button
              type="button"
              aria-expanded={isOpen}
              className={styles.older}
              onClick={() => setOpen(!isOpen)}
            >
              <Arrow size={14} aria-hidden="true" />
              {older.length}{' '}
              {older.length === 1
                ? traducir('conexión anterior')
                : traducir('conexiones anteriores')}
            </button>
            <Button size="sm" disabled={leaving !== null} onClick={onDesconectarAnteriores}>
              {traducir('Desconectar anteriores')}
            </Button>
          </li>
        )}
        {isOpen &&
          older.map((grant) => (
            <li key={grant.client.id} className={styles.inside}>
              <span>
                {traducir('Del')} {dia(grant.granted_at)}
              </span>
              {leave(grant)}
            </li>
          ))}
        {tokens.map((token) => (
          <li key={token.id}>
            <KeyRound size={14} aria-hidden="true" />
            <span>
              <strong>{token.name}</strong> <code>{token.token_prefix}…</code>
              <small>
                {traducir('Creado el')} {dia(token.created_at)} ·{' '}
                {token.last_used_at
                  ? `${traducir('último uso')} ${dia(token.last_used_at)}`
                  : traducir('sin usar todavía')}
              </small>
            </span>
            <BotonIconoGiratorio
              Icono={RefreshCw}
              titulo={traducir('Regenerar: invalida este y crea otro con el mismo nombre')}
              girando={making === token.id}
              disabled={making !== null}
              onClick={() => onRegenerar(token)}
            />
            <IconButton size="sm" label={traducir('Revocar')} onClick={() => onRevocar(token)}>
              <Trash2 size={14} aria-hidden="true" />
            </IconButton>
          </li>
        ))}
      </ul>
    </div>
  );
}
