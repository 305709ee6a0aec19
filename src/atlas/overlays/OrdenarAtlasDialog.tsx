import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Sparkles } from 'lucide-react';
import { useState } from 'react';
import {
  confirmKnowledgeEntity,
  deleteKnowledgeEntity,
  mergeKnowledgeEntities,
  ordenarAtlas,
  separateKnowledgeEntity,
} from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import { AccountsOfBoth } from '../../entities/rename/AccountsOfBoth';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import type { EntidadPropuesta, PropuestaDeAtlas } from '../../records/atlasProposal';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../../records/entity';
import { toggledIn } from '../../records/toggled';
import { Button } from '../../ui/Button';
import { EstadoVacio, MarcoDeModal, mostrarError, NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useAtlasData, useAtlasHost } from '../contexts';
import { changeEntities } from '../operations/changeEntities';
import styles from './OrdenarAtlasDialog.module.css';

/** Proposes what would put the atlas in order. Only what somebody leaves ticked is done. */
export function OrdenarAtlasDialog({ onClose }: { onClose: () => void }) {
  const { workspaceId } = useAtlasHost();
  const { getToken } = useAuth();
  const client = useQueryClient();
  const known = useKnown();
  const { data, isPending, isError, error, refetch } = useQuery({
    queryKey: ['atlas in order', workspaceId],
    queryFn: async () => (await ordenarAtlas(workspaceId, getToken())).propuestas,
    staleTime: 0,
    gcTime: 0,
    refetchOnWindowFocus: false,
  });
  const [left, setLeft] = useState<ReadonlySet<string>>(new Set());
  const [done, setDone] = useState<number | null>(null);
  const proposals = data ?? [];
  const chosen = proposals.filter(({ clave }) => !left.has(clave));

  const areAllChosen = chosen.length === proposals.length;

  async function apply() {
    const failed: string[] = [];
    await changeEntities(client, workspaceId, {
      async save() {
        // One after the other: a proposal may be about what the one before it leaves.
        for (const [index, proposal] of chosen.entries()) {
          setDone(index);
          await carryOut(workspaceId, proposal, known, getToken()).catch((failure) => {
            console.error('[Atlas] ordenar:', failure);
            failed.push(proposal.entidad.canonical_name);
          });
        }
      },
    });
    if (failed.length > 0) {
      mostrarError(
        traducir('No se pudo ordenar todo. Falta: {{nombres}}', { nombres: failed.join(', ') }),
      );
    }
    onClose();
  }
  const toggle = (clave: string) => setLeft((keys) => toggledIn(keys, clave));

  return (
    <MarcoDeModal
      Icono={Sparkles}
      color="var(--purple)"
      titulo={traducir('Optimizar el Atlas')}
      bajada={traducir('Sólo se hace lo que quede tildado.')}
      ancho="xl"
      onCerrar={onClose}
      pie={
        proposals.length > 0
          ? {
              confirmar:
                done === null
                  ? traducir('Aplicar {{n}}', { n: chosen.length })
                  : traducir('{{n}} de {{total}}…', { n: done + 1, total: chosen.length }),
              deshabilitado: chosen.length === 0,
              cargando: done !== null,
              onConfirmar: () => void apply(),
            }
          : {}
      }
    >
      {isPending && <Spinner label={traducir('Cargando…')} />}
      {isError && (
        <NoSePudoLeer
          texto={traducir('No se pudo ordenar el Atlas')}
          error={error}
          onReintentar={refetch}
        />
      )}
      {data?.length === 0 && (
        <EstadoVacio
          icon={<Sparkles size={28} strokeWidth={1.5} />}
          title={traducir('El Atlas está en orden')}
          subtitle={traducir('No hay nada para fusionar, separar, confirmar ni borrar.')}
        />
      )}
      {proposals.length > 1 && (
        <Button
          variant="quiet"
          size="sm"
          className={styles.all}
          disabled={done !== null}
          onClick={() => setLeft(new Set(areAllChosen ? proposals.map(({ clave }) => clave) : []))}
        >
          {areAllChosen ? traducir('Ninguno') : traducir('Todos')}
        </Button>
      )}
      <ul className={styles.list}>
        {proposals.map((proposal) => (
          <li key={proposal.clave}>
            <label className={styles.row}>
              <input
                type="checkbox"
                checked={!left.has(proposal.clave)}
                disabled={done !== null}
                onChange={() => toggle(proposal.clave)}
              />
              <Proposal {...proposal} />
            </label>
          </li>
        ))}
      </ul>
    </MarcoDeModal>
  );
}

function Proposal({ accion, entidad, destino, alias, motivo, fuentes }: PropuestaDeAtlas) {
  const known = useKnown();
  const Icono = ICONOS_DE_TIPO[normalizarTipoDeEntidad(entidad.type)];
  const names = { a: entidad.canonical_name, b: destino?.canonical_name ?? alias ?? '' };
  return (
    <>
      <Icono size={14} aria-hidden="true" />
      <span className={styles.words}>
        <b>
          {
            {
              fusionar: traducir('Fusionar «{{a}}» en «{{b}}»', names),
              separar: traducir('Separar «{{b}}» de «{{a}}»', names),
              confirmar: traducir('Confirmar «{{a}}»', names),
              borrar: traducir('Borrar «{{a}}»', names),
            }[accion]
          }
        </b>
        <span>
          {
            {
              nombre: traducir('nombre parecido'),
              alias: traducir('una es alias de la otra'),
              juntas: traducir('{{n}} recaps nombran a las dos', { n: fuentes }),
              menciones: traducir('aparece en {{n}}', { n: fuentes }),
              sin_uso: traducir('nadie la nombra hace tiempo'),
            }[motivo]
          }
        </span>
        {destino && <AccountsOfBoth entity={known(entidad)} other={known(destino)} />}
      </span>
    </>
  );
}

/** With the account that it may be tied to. */
function useKnown() {
  const { entityById } = useAtlasData();
  return (entity: EntidadPropuesta): KnowledgeEntity =>
    entityById.get(String(entity.id)) ?? { ...entity, type: normalizarTipoDeEntidad(entity.type) };
}

function carryOut(
  workspaceId: string,
  { accion, entidad, destino, alias }: PropuestaDeAtlas,
  known: (entity: EntidadPropuesta) => KnowledgeEntity,
  token: string | null,
): Promise<unknown> {
  if (accion === 'borrar') return deleteKnowledgeEntity(workspaceId, entidad.id, token);
  if (alias) return separateKnowledgeEntity(workspaceId, entidad.id, alias, token);
  if (accion === 'confirmar' || !destino) {
    return confirmKnowledgeEntity(workspaceId, entidad.id, token);
  }
  return mergeKnowledgeEntities(workspaceId, known(entidad), known(destino), token);
}
