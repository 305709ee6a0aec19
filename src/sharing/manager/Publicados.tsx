import { Check, Copy, EyeOff } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { despublicar, listarPublicados } from '../../backend/calls/sharing';
import { useAuth } from '../../backend/session';
import { useMayIn } from '../../backend/workspace';
import { traducir } from '../../i18n';
import { copyText } from '../../platform/copyText';
import { searchBy } from '../../records/search';
import { direccionPublica, type Publicado } from '../../records/sharing';
import { Button, IconButton } from '../../ui/Button';
import { FilaDeGrupo } from '../Grupo';
import { FilaDeRecurso } from '../piezas';
import { Lista, useAccionDeFila, useDelEspacio } from './Lista';
import type { DeSeccion } from './tipos';

const COPIADO_MS = 1800;

const byName = searchBy<Publicado>(({ name }) => [name]);

/** What anybody with the link may read. */
export function Publicados({ workspaceId, filtro, setError }: DeSeccion) {
  const { getToken } = useAuth();
  const mayWrite = useMayIn(workspaceId, 'write');
  const consulta = useDelEspacio('publicados', workspaceId, listarPublicados);
  const { ocupado, accion } = useAccionDeFila({ setError });
  const [copied, setCopied] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  async function copiar(item: Publicado) {
    try {
      await copyText(direccion(item));
    } catch {
      return; // Not allowed here.
    }
    setCopied(item.slug);
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setCopied(''), COPIADO_MS);
  }
  const shown = (consulta.data ?? []).filter(byName(filtro));
  return (
    <Lista
      consulta={consulta}
      filtro={filtro}
      vacio={traducir('No hay documentos ni recaps publicados')}
    >
      {shown.map((item) => {
        const { kind, id, slug, name } = item;
        const isCopied = copied === slug;
        return (
          <FilaDeGrupo key={slug} atenuada={ocupado === slug}>
            <FilaDeRecurso recurso={kind} nombre={name} detalle={direccion(item)}>
              <Button
                size="sm"
                icon={isCopied ? <Check size={13} /> : <Copy size={13} />}
                onClick={() => copiar(item)}
              >
                {isCopied ? traducir('Copiado') : traducir('Copiar')}
              </Button>
              {mayWrite && (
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
              )}
            </FilaDeRecurso>
          </FilaDeGrupo>
        );
      })}
    </Lista>
  );
}

const direccion = ({ kind, slug }: Publicado) =>
  window.location.origin + direccionPublica(kind, slug);
