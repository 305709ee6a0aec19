import { ArrowRight } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { type EntityTypeKey, type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { BotonDeOpcion, MarcoDeModal } from '../../ui/kit';
import { AccountsOfBoth } from './AccountsOfBoth';
import styles from './RenameEntityDialog.module.css';
import type { RenameConsequences } from './renombrar';

interface RenameEntityDialogProps extends RenameConsequences {
  entity: KnowledgeEntity;
  toName: string;
  isLoading?: boolean;
  onConfirm: (choice: { reescribir: boolean }) => void;
  onCancel: () => void;
}

const TITULOS: Partial<Record<EntityTypeKey, string>> & { entity: string } = {
  person: traducir('Renombrar persona'),
  project: traducir('Renombrar proyecto'),
  organization: traducir('Renombrar organización'),
  entity: traducir('Renombrar etiqueta'),
};

/** Says what a new name changes, and asks whether what was written before is to change too. */
export function RenameEntityDialog({
  entity,
  toName: nuevo,
  seJuntaCon,
  leSaca,
  pierdeTareas,
  isLoading = false,
  onConfirm,
  onCancel,
}: RenameEntityDialogProps) {
  const { canonical_name: viejo } = entity;
  const tipo = tipoDeEntidad(entity);
  // People share names: their old mentions may mean somebody else.
  const esPersona = tipo === 'person';
  const [reescribir, setReescribir] = useState(!esPersona);
  const confirm = esPersona
    ? reescribir
      ? traducir('Renombrar y reescribir')
      : traducir('Cambiar el nombre')
    : traducir('Renombrar en todo');
  return (
    <MarcoDeModal
      titulo={TITULOS[tipo] ?? TITULOS.entity}
      ancho="lg"
      onCerrar={onCancel}
      pie={{
        confirmar: confirm,
        cargando: isLoading,
        onConfirmar: () => onConfirm({ reescribir }),
      }}
    >
      <div className={styles.body}>
        {!esPersona && (
          <p>
            {traducir(
              'Es un refactor: el nombre se actualiza en todos los lugares donde aparece (Diario, recaps, accionables, tareas, documentos y wiki). El nombre viejo queda como alias.',
            )}
          </p>
        )}
        <p className={styles.names}>
          <span>{viejo}</span>
          <ArrowRight size={14} aria-hidden="true" />
          <b>{nuevo}</b>
        </p>
        {esPersona && (
          <>
            <BotonDeOpcion
              activa={!reescribir}
              disabled={isLoading}
              titulo={traducir('Sólo cambiar el nombre')}
              detalle={traducir(
                'Lo que ya está vinculado a esta persona —recaps, documentos, tareas— sigue con ella. Lo escrito queda como está.',
              )}
              onElegir={() => setReescribir(false)}
            />
            <BotonDeOpcion
              activa={reescribir}
              disabled={isLoading}
              titulo={traducir('Cambiar el nombre y reescribir el pasado')}
              detalle={traducir(
                'Cada «{{viejo}}» escrito en el Diario, los recaps, los accionables, las tareas, los documentos y la wiki pasa a decir «{{nuevo}}», y «{{viejo}}» queda como alias.',
                { viejo, nuevo },
              )}
              onElegir={() => setReescribir(true)}
            />
            <p className={styles.warning}>
              {reescribir
                ? traducir(
                    'Usalo sólo si todos los «{{viejo}}» son esta persona: si hay otro, sus menciones también van a pasar a decir «{{nuevo}}».',
                    { viejo, nuevo },
                  )
                : pierdeTareas
                  ? traducir(
                      'Se pierden los enlaces de lo escrito: las menciones de «{{viejo}}» en notas, recaps y tareas dejan de apuntar a esta persona. Está bien si «{{viejo}}» puede ser más de una persona.',
                      { viejo },
                    )
                  : traducir(
                      'Se pierden los enlaces de lo escrito: las menciones de «{{viejo}}» en notas y recaps dejan de apuntar a esta persona. Está bien si «{{viejo}}» puede ser más de una persona.',
                      { viejo },
                    )}
            </p>
          </>
        )}
        {leSaca && (
          <p className={styles.warning}>
            {traducir(
              'Hoy «{{nuevo}}» es otro nombre de «{{otra}}»: deja de serlo, y lo que diga «{{nuevo}}» pasa a hablar de esta.',
              { nuevo, otra: leSaca.canonical_name },
            )}
          </p>
        )}
        {seJuntaCon && (
          <p className={styles.warning}>
            {traducir('Ya existe «{{nombre}}»: las dos se juntan en una.', {
              nombre: seJuntaCon.canonical_name,
            })}{' '}
            <AccountsOfBoth entity={entity} other={seJuntaCon} />
          </p>
        )}
      </div>
    </MarcoDeModal>
  );
}
