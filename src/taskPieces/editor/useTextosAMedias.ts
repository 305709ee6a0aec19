import { useEffect, useEffectEvent } from 'react';
import { useUnsentText } from '../../backend/typedText';
import type { ScreenTask } from '../../records/task';
import type { EdicionDeTarea } from './edition';

type Textos = Pick<EdicionDeTarea, 'title' | 'description'>;

/**
 * What is written in an open editor is there again where a session, or the page, ended under it. Returns what
 * drops it, for when the person is through.
 */
export function useTextosAMedias(
  task: ScreenTask | null,
  { title, description }: Textos,
  edit: (textos: Textos) => void,
) {
  const [kept, keep] = useUnsentText(`editor_tarea_${task?.id ?? ''}`);
  const isWritten =
    title !== (task?.title ?? '') || (description || '') !== (task?.description || '');
  const written = isWritten ? JSON.stringify({ title, description }) : '';
  const goOn = useEffectEvent(() => {
    if (kept && !isWritten) edit(JSON.parse(kept));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: when it is found, which may take a moment.
  useEffect(() => goOn(), [kept]);
  useEffect(() => keep(() => written), [keep, written]);
  return { isWritten, olvidar: () => keep(() => '') };
}
