import { useKeptText } from '../../backend/typedText';

interface Textos {
  title: string;
  description?: string | null | undefined;
  /** What the description was when somebody began to change it here. */
  description_base?: string | null | undefined;
}

/**
 * What is written in the open editor of a task or event is there again where a session, or the page, ended
 * under it. A field that was left alone is not: somebody else may change it until then. Returns what drops it,
 * for when the person is through.
 */
export function useTextosAMedias(
  key: string,
  /** What is stored; null of a new one. */
  stored: Partial<Textos> | null,
  { title, description, description_base = stored?.description ?? null }: Textos,
  edit: (own: { title?: string; description?: string; description_base?: string }) => void,
) {
  const isTitled = title !== (stored?.title ?? '');
  const isDescribed = (description || '') !== (stored?.description || '');
  const isWritten = isTitled || isDescribed;
  const own = {
    ...(isTitled && { title }),
    ...(isDescribed && { description, description_base }),
  };
  const written = isWritten ? JSON.stringify(own) : '';
  const olvidar = useKeptText(key, written, (text) => edit(JSON.parse(text)));
  return { isWritten, olvidar };
}
