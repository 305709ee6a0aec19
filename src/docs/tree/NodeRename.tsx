import { useState } from 'react';
import { traducir } from '../../i18n';
import { useDocsActions } from '../contexts';
import styles from './NodeRename.module.css';

/** The field in place of a document's name in its row. Left empty, the document keeps its name. */
export function NodeRename({ id, name }: { id: number; name: string }) {
  const { rename, startNodeRename } = useDocsActions();
  const [typed, setTyped] = useState(name);
  const finish = () => {
    startNodeRename(null);
    void rename({ type: 'document', id }, typed);
  };
  return (
    <input
      // biome-ignore lint/a11y/noAutofocus: whoever made the document wants to name it.
      autoFocus
      className={styles.field}
      value={typed}
      placeholder={traducir('Nuevo documento…')}
      aria-label={traducir('Nombre del documento')}
      onFocus={({ target }) => target.select()}
      onChange={({ target }) => setTyped(target.value)}
      onBlur={finish}
      onKeyDown={({ key, nativeEvent }) => {
        if (nativeEvent.isComposing) return;
        if (key === 'Enter') finish();
        if (key === 'Escape') startNodeRename(null);
      }}
    />
  );
}
