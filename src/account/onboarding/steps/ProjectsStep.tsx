import { Check } from 'lucide-react';
import { traducir } from '../../../i18n';
import { TextInput } from '../../../ui/Field';
import { LARGO_MAX_PROYECTO, yaCreado } from '../firstProjects';
import type { WorkspaceSetup } from '../useWorkspaceSetup';
import { StepHeading } from './StepHeading';
import styles from './steps.module.css';

export function ProjectsStep({ setup }: { setup: WorkspaceSetup }) {
  const { projects, created, error, setProject } = setup;
  const examples = [
    traducir('Ej: Portal de clientes'),
    traducir('Ej: Migración a la nube'),
    traducir('Ej: Lanzamiento de marzo'),
  ];
  return (
    <>
      <StepHeading
        titulo={traducir('¿Qué proyectos llevás?')}
        linea={traducir(
          'Dos o tres, los que tengas ahora. Así tus tareas y tus reuniones se ordenan por proyecto desde el primer día.',
        )}
      />
      <div className={styles.projects}>
        {examples.map((example, i) => {
          const text = projects[i] ?? '';
          const isCreated = yaCreado(text, created);
          return (
            <div key={example} className={styles.project} data-created={isCreated || undefined}>
              <TextInput
                autoFocus={i === 0}
                autoComplete="off"
                maxLength={LARGO_MAX_PROYECTO}
                value={text}
                placeholder={example}
                aria-label={`${traducir('Proyecto')} ${i + 1}`}
                onChange={(event) => setProject(i, event.target.value)}
              />
              {isCreated && <Check size={18} role="img" aria-label={traducir('Creado')} />}
            </div>
          );
        })}
      </div>
      <p role="alert" className={styles.error}>
        {error}
      </p>
      <p className={styles.note}>
        {traducir(
          'Quedan creados como proyectos. Cuando los nombres en tu nota, una tarea o una reunión, se asocian solos. Los demás aparecen a medida que escribís.',
        )}
      </p>
    </>
  );
}
