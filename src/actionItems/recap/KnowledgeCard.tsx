import { Gavel, type LucideIcon, Milestone, X } from 'lucide-react';
import type { CSSProperties } from 'react';
import { MentionChip } from '../../entities/MentionChip';
import { ChipSelectorDeEntidad } from '../../entities/picker/ChipSelectorDeEntidad';
import { traducir } from '../../i18n';
import type { RecapKnowledgeItem } from '../../records/actionItem';
import { Button, IconButton } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import { SLOTS } from '../row/slots';
import {
  RELATED_LIST,
  type TipoDeConocimiento,
  type useRecapActionItems,
} from '../store/useRecapActionItems';
import styles from './RecapActionItemsSection.module.css';

export const LOOKS: Record<TipoDeConocimiento, { Icono: LucideIcon; color: string }> = {
  decision: { Icono: Gavel, color: 'var(--blue)' },
  hito: { Icono: Milestone, color: '#64748b' },
};

interface KnowledgeCardProps {
  kind: TipoDeConocimiento;
  x: RecapKnowledgeItem;
  on: ReturnType<typeof useRecapActionItems>['on'];
  workspaceId: string;
  puedeTocar: boolean;
  ocupada: boolean;
}

/** A decision or a milestone that the recap recorded. */
export function KnowledgeCard({
  kind,
  x,
  on,
  workspaceId,
  puedeTocar,
  ocupada,
}: KnowledgeCardProps) {
  const { Icono, color } = LOOKS[kind];
  const { relation, ref_title: que, ref_task_status: status } = x;
  const isOpen = relation === 'existe' && status && status !== 'completed';
  return (
    <li className={styles.knowledge} data-kind={kind} aria-busy={ocupada || undefined}>
      <span className={styles.kind} style={{ '--kind': color } as CSSProperties}>
        <Icono size={14} aria-hidden="true" />
      </span>
      <div className={styles.told}>
        <p className={styles.words}>{x.title}</p>
        {relation === 'existe' && que && (
          <p className={styles.before}>{traducir('Ya estaba: «{{que}}»', { que })}</p>
        )}
        {relation === 'cambia' && que && (
          <p className={styles.changed}>{traducir('Cambia lo de antes: «{{que}}»', { que })}</p>
        )}
        <RowName value={x.title}>
          <KnowledgeItemChips
            kind={kind}
            x={x}
            on={on}
            workspaceId={workspaceId}
            puedeTocar={puedeTocar}
          />
        </RowName>
        {puedeTocar && isOpen && (
          <Button size="sm" className={styles.close} onClick={() => void on.cerrarTareaDelHito(x)}>
            {traducir('Esa tarea sigue abierta: darla por hecha')}
          </Button>
        )}
      </div>
      {puedeTocar && (
        <RowName value={x.title}>
          <IconButton
            size="sm"
            label={kind === 'hito' ? traducir('Sacar este hito') : traducir('Sacar esta decisión')}
            disabled={ocupada}
            onClick={() => void on.descartarConocimiento(kind, x.id)}
          >
            <X size={13} />
          </IconButton>
        </RowName>
      )}
    </li>
  );
}

const VACIOS = {
  person: traducir('¿De quién?'),
  organization: traducir('¿De qué organización?'),
  project: traducir('¿De qué proyecto?'),
};

function KnowledgeItemChips({
  kind,
  x,
  on,
  workspaceId,
  puedeTocar,
}: Omit<KnowledgeCardProps, 'ocupada'>) {
  return (
    <div className={styles.chips}>
      {SLOTS.map(({ tipo, cambiar }) => {
        const [ent] = x.related_entities[RELATED_LIST[tipo]];
        if (!puedeTocar) {
          return ent && <MentionChip key={tipo} tipo={tipo} id={ent.id} nombre={ent.name} />;
        }
        if (!ent && tipo !== 'person') return null;
        return (
          <ChipSelectorDeEntidad
            key={tipo}
            tipo={tipo}
            workspaceId={workspaceId}
            cambiar={cambiar}
            contexto={{ title: x.title }}
            ent={ent && { id: ent.id, nombre: ent.name }}
            vacio={VACIOS[tipo]}
            poner={VACIOS[tipo]}
            onElegir={(entity) => void on.asignarEntidadConocimiento(kind, x, tipo, entity)}
          />
        );
      })}
    </div>
  );
}
