import { Check, Copy, EyeOff } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { despublicar, listarPublicados } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { Publicado } from '../../records/sharing';
import { Button, IconButton } from '../../ui/Button';
import { FilaDeGrupo } from '../Grupo';
import { FilaDeRecurso } from '../piezas';
import { Lista, useAccionDeFila, useDelEspacio } from './Lista';
import { type DeSeccion, holds } from './tipos';

const COPIADO_MS = 1800;

/** What anybody with the link may read. */
export function Publicados({ workspaceId, filtro, setError }: DeSeccion) {
  const { getToken } = useAuth();
  const consulta = useDelEspacio('publicados', workspaceId, listarPublicados);
  const { ocupado, accion } = useAccionDeFila({ setError });
  const [copied, setCopied] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  async function copiar(slug: string) {
    try {
      await navigator.clipboard.writeText(direccion(slug));
    } catch {
      return; // Not allowed here.
    }
    setCopied(slug);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setCopied(''), COPIADO_MS);
  }
  const shown = (consulta.data ?? []).filter(isShown).filter(({ name }) => holds(filtro, name));
  return (
    <Lista
      consulta={consulta}
      filtro={filtro}
      vacio={traducir('No hay documentos ni recaps publicados')}
    >
      {shown.map(({ kind, id, slug, name }) => {
        const isCopied = copied === slug;
        return (
          <FilaDeGrupo key={slug} atenuada={ocupado === slug}>
            <FilaDeRecurso recurso={kind} nombre={name} detalle={direccion(slug)}>
              <Button
                size="sm"
                icon={isCopied ? <Check size={13} /> : <Copy size={13} />}
                onClick={() => copiar(slug)}
              >
                {isCopied ? traducir('Copiado') : traducir('Copiar')}
              </Button>
              <IconButton
                label={traducir('Despublicar')}
                size="sm"
                disabled={ocupado === slug}
                onClick={() =>
                  accion(slug, traducir('No se pudo despublicar.'), () =>
                    despublicar(kind, id, getToken()),
                  )
                }
              >
                <EyeOff size={14} />
              </IconButton>
            </FilaDeRecurso>
          </FilaDeGrupo>
        );
      })}
    </Lista>
  );
}

const direccion = (slug: string) => `${window.location.origin}/share/${slug}`;

/** Artifacts are taken back where they are written. */
const isShown = (
  item: Publicado,
): item is Publicado & { kind: Exclude<Publicado['kind'], 'artifact'> } => item.kind !== 'artifact';
