import { useState } from 'react';
import { useWorkspace, useWorkspacesWhere } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { Field } from '../../ui/Field';
import { Logo } from '../../ui/Logo';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { useTheme } from '../../ui/theme';
import styles from './ClipperPairPage.module.css';
import { Pairing } from './Pairing';

/**
 * Where the browser extension sends people to connect it. They choose the workspace here: nothing in the address
 * says where pages go, or who gets the key.
 */
export function ClipperPairPage() {
  const { theme, isDark } = useTheme();
  const { selectedWorkspaceId } = useWorkspace();
  const [chosen, setChosen] = useState<string>();
  const writable = useWorkspacesWhere('write');
  const first = writable.filter((workspace) => workspace.id === selectedWorkspaceId);
  const others = writable.filter((workspace) => workspace.id !== selectedWorkspaceId);
  const id = chosen ?? first[0]?.id ?? others[0]?.id ?? '';
  const name = writable.find((workspace) => workspace.id === id)?.name ?? '';
  return (
    <main className={styles.page}>
      <Logo dark={isDark} />
      <div className={styles.card}>
        <h1>{traducir('Conectar el Web Clipper')}</h1>
        <Field label={traducir('Workspace donde se guardan los clips')}>
          <SelectorDeOpciones
            comoCampo
            theme={theme}
            etiqueta={traducir('Workspace donde se guardan los clips')}
            opciones={[...first, ...others].map((workspace) => ({
              id: workspace.id,
              label: workspace.name || 'Workspace',
            }))}
            valor={id}
            onChange={setChosen}
          />
        </Field>
        {/* What was made for one workspace is never shown for another. */}
        {id && <Pairing key={id} workspace={{ id, name }} />}
      </div>
    </main>
  );
}
