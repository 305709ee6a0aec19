import type { ReactNode } from 'react';
import { TIPOS_DE_WORKSPACE } from '../backend/workspace/kinds';
import { traducir } from '../i18n';
import type { WorkspaceRecord } from '../records/workspace';
import { Field, TextInput } from '../ui/Field';
import { GrupoDeOpciones } from '../ui/kit';
import { OcultarFinesDeSemana } from './OcultarFinesDeSemana';
import styles from './Settings.module.css';
import type { WorkspaceDraft } from './useWorkspaceDraft';

interface GeneralTabProps {
  workspace: WorkspaceRecord;
  draft: WorkspaceDraft;
  /** Somebody tried to save it as it is. */
  isRefused: boolean;
  /** Those who may not change it read it. */
  isReadOnly: boolean;
}

/** What the workspace is called and what it is for. */
export const GeneralTab = ({ workspace, draft, isRefused, isReadOnly }: GeneralTabProps) => (
  <fieldset disabled={isReadOnly} className={styles.fields}>
    {isReadOnly && <p>{traducir('Lo cambia quien administra el workspace.')}</p>}
    <Field
      label={traducir('Nombre')}
      error={isRefused && !draft.name.trim() && traducir('El nombre es requerido')}
    >
      <TextInput
        data-foco=""
        placeholder={traducir('Ej: Mi Equipo')}
        value={draft.name}
        onChange={({ target }) => draft.setName(target.value)}
      />
    </Field>
    <Grupo titulo={traducir('¿Para qué lo usás?')}>
      <GrupoDeOpciones
        opciones={TIPOS_DE_WORKSPACE.map(({ value, icon, label }) => ({
          v: value,
          label: `${icon} ${label}`,
        }))}
        valor={draft.use}
        etiqueta={traducir('¿Para qué lo usás?')}
        onCambiar={draft.setUse}
      />
      <p className={styles.help}>
        {traducir('Define qué estilos de resumen se ofrecen al generar un recap.')}
      </p>
    </Grupo>
    <Grupo titulo={traducir('Daily Notes')}>
      <OcultarFinesDeSemana workspace={workspace} />
      <p className={styles.help}>
        {traducir(
          'Los sábados y domingos no aparecen en la lista de días (el de hoy siempre se muestra, aunque caiga fin de semana).',
        )}
      </p>
    </Grupo>
  </fieldset>
);

const Grupo = ({ titulo, children }: { titulo: string; children: ReactNode }) => (
  <section className={styles.group}>
    <h3>{titulo}</h3>
    {children}
  </section>
);
