import { useEffect, useEffectEvent } from 'react';
import { useUnsentText } from '../../backend/typedText';
import type { ScreenTask } from '../../records/task';
import type { EdicionDeTarea } from './edition';

type Textos = Pick<EdicionDeTarea, 'title' | 'description' | 'description_base'>;

/**
 * What is written in an open editor is there again where a session, or the page, ended under it. A field that
 * was left alone is not: somebody else may change it until then. Returns what drops it, for when the person is
 * through.
 */
export function useTextosAMedias(
  task: ScreenTask | null,
  { title, description, description_base }: Textos,
  edit: (textos: Partial<Textos>) => void,
) {
  const [kept, keep] = useUnsentText(`editor_tarea_${task?.id ?? ''}`);
  const isTitled = title !== (task?.title ?? '');
  const isDescribed = (description || '') !== (task?.description || '');
  const isWritten = isTitled || isDescribed;
  const own = {
    ...(isTitled && { title }),
    ...(isDescribed && { description, description_base }),
  };
  const written = isWritten ? JSON.stringify(own) : '';
  const goOn = useEffectEvent(() => {
    if (kept && !isWritten) edit(JSON.parse(kept));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: when it is found, which may take a moment.
  useEffect(() => goOn(), [kept]);
  useEffect(() => keep(() => written), [keep, written]);
  return { isWritten, olvidar: () => keep(() => '') };
}
