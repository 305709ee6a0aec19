import { Check } from 'lucide-react';
import { TIPOS_DE_WORKSPACE } from '../../../backend/workspace/kinds';
import { traducir } from '../../../i18n';
import { Field, TextInput } from '../../../ui/Field';
import type { WorkspaceSetup } from '../useWorkspaceSetup';
import styles from './steps.module.css';

export function NameStep({ setup }: { setup: WorkspaceSetup }) {
  const { name, clase, error, setName, setClase } = setup;
  return (
    <>
      <Field label={traducir('Nombre del workspace')} error={error} className={styles.name}>
        <TextInput
          autoFocus
          autoComplete="off"
          value={name}
          placeholder={traducir('Ej: Mi empresa, Proyecto X, Vida personal…')}
          onChange={(event) => setName(event.target.value)}
        />
      </Field>
      <fieldset className={styles.kinds}>
        <legend>{traducir('¿Para qué lo vas a usar?')}</legend>
        {TIPOS_DE_WORKSPACE.map(({ value, icon, label, description }) => (
          <button
            key={value}
            type="button"
            className={styles.kind}
            aria-pressed={value === clase}
            onClick={() => setClase(value)}
          >
            <span aria-hidden="true">{icon}</span>
            <span>
              <strong>{label}</strong>
              <small>{description}</small>
            </span>
            {value === clase && <Check size={18} aria-hidden="true" />}
          </button>
        ))}
      </fieldset>
    </>
  );
}
