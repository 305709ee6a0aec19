import { Search, Send, Wand2 } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { Button } from '../../ui/Button';
import { TextArea } from '../../ui/Field';
import styles from './rewrite.module.css';
import { FORMAT_FIX_PROMPT, WORKSPACE_INTENT_PATTERN } from './sources';
import type { useRewriting } from './useRewriting';
import { WorkspaceContextToggle } from './WorkspaceContextToggle';

type Rewriting = ReturnType<typeof useRewriting>;

/** The search of the workspace turns itself on where the wish needs it, until the person decides. */
export function useIntent({ useWorkspace, setUseWorkspace, setInstruction }: Rewriting) {
  const [isDecided, setDecided] = useState(false);
  const [isAutomatic, setAutomatic] = useState(false);
  return {
    isAutomatic,
    write(text: string) {
      setInstruction(text);
      const isNeeded = WORKSPACE_INTENT_PATTERN.test(text);
      if (isDecided || isNeeded === useWorkspace) return;
      setUseWorkspace(isNeeded);
      setAutomatic(isNeeded);
    },
    decide(isOn: boolean) {
      setDecided(true);
      setAutomatic(false);
      setUseWorkspace(isOn);
    },
  };
}

interface EditFormProps {
  rewriting: Rewriting;
  intent: ReturnType<typeof useIntent>;
}

/** What is to be done with the text. */
export function EditForm({ rewriting, intent }: EditFormProps) {
  const { instruction, useWorkspace, error, submit, dismiss } = rewriting;
  const fixFormat = () => {
    intent.write(FORMAT_FIX_PROMPT);
    submit(FORMAT_FIX_PROMPT);
  };
  return (
    <>
      <Button
        size="sm"
        icon={<Wand2 size={13} />}
        title={traducir(
          'Convierte el markdown en crudo a formato real y ordena la estructura (sin cambiar el contenido)',
        )}
        onClick={fixFormat}
      >
        {traducir('Arreglar formato')}
      </Button>
      <TextArea
        data-foco=""
        rows={3}
        aria-label={traducir('Qué querés hacer con este texto')}
        placeholder={traducir('Qué querés hacer con este texto… (⌘+Enter para enviar)').replace(
          '⌘+',
          shortcutLabel(''),
        )}
        value={instruction}
        onChange={({ target }) => intent.write(target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey)) return;
          event.preventDefault();
          submit();
        }}
      />
      <WorkspaceContextToggle
        isOn={useWorkspace}
        isAutomatic={intent.isAutomatic}
        onChange={intent.decide}
      />
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <div className={styles.foot}>
        <Button onClick={dismiss}>{traducir('Cancelar')}</Button>
        <Button
          variant="primary"
          disabled={!instruction.trim()}
          icon={useWorkspace ? <Search size={14} /> : <Send size={14} />}
          onClick={() => submit()}
        >
          {useWorkspace ? traducir('Buscar y completar') : traducir('Enviar')}
        </Button>
      </div>
    </>
  );
}
