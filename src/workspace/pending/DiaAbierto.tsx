import { useQuery } from '@tanstack/react-query';
import { getDailyNote, writeDailyNote } from '../../backend/calls/days';
import { useAuth } from '../../backend/session';
import { leftTexts, openTypedText } from '../../backend/typedText';
import { useWorkspace } from '../../backend/workspace';
import { RichTextEditor } from '../../editor';
import { traducir } from '../../i18n';
import { useTheme } from '../../ui/theme';
import styles from './SeccionPendiente.module.css';
import { useGuardado } from './useGuardado';

interface DiaAbiertoProps {
  fecha: string;
  workspaceId: string;
}

/** The note of a day, to read and write. */
export function DiaAbierto({ fecha, workspaceId }: DiaAbiertoProps) {
  const { getToken } = useAuth();
  const { theme, isDark } = useTheme();
  const { workspaceData } = useWorkspace();
  const clave = `dia-${workspaceId}-${fecha}`;
  const stored = useQuery({
    queryKey: ['seccion-pendiente', workspaceId, 'nota', fecha],
    // With what an earlier page could not save any more.
    queryFn: async () => {
      const [note] = await Promise.all([getDailyNote(fecha, workspaceId, getToken()), leftTexts()]);
      return { note, text: openTypedText(clave, note?.content ?? '').value };
    },
    gcTime: 0,
    refetchOnWindowFocus: false,
  });
  const { note = { content: '' }, text } = stored.data ?? {};
  const guardar = useGuardado(clave, text, (content) =>
    writeDailyNote(fecha, workspaceId, content, getToken(), note),
  );
  if (stored.isError) {
    return <p className={styles.text}>{traducir('No se pudo leer lo que tiene escrito.')}</p>;
  }
  if (text === undefined) return null;
  return (
    <RichTextEditor
      simple
      content={text}
      onChange={guardar}
      theme={theme}
      isDark={isDark}
      workspaceId={workspaceId}
      knowledgeEntities={workspaceData?.knowledge}
    />
  );
}
