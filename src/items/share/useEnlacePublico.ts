import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useMemo, useState } from 'react';
import { despublicar, publicacionDe, publicar } from '../../backend/calls/sharing';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { type ClaseDePublicacion, direccionPublica, type Publicacion } from '../../records/sharing';
import { textoDeError } from '../../ui/textoDeError';

const SIN_PUBLICAR: Publicacion = {
  slug: null,
  is_public: false,
  include_tree: false,
  propietario: null,
};

/** Whether something has a public page, and how that changes. One change at a time. */
export function useEnlacePublico(kind: ClaseDePublicacion, id: number, activo: boolean) {
  const { getToken } = useAuth();
  const client = useQueryClient();
  const queryKey = useMemo(() => ['publicacion', kind, id], [kind, id]);
  const query = useQuery({
    queryKey,
    queryFn: () => publicacionDe(kind, id, getToken()),
    enabled: activo,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
    retry: false,
  });
  const [ocupado, setOcupado] = useState(false);
  const [error, setError] = useState('');
  const publicacion = query.data ?? SIN_PUBLICAR;
  const show = (shown: Publicacion) => void showInReading(client, queryKey, shown);

  async function change(save: () => Promise<Publicacion>, failure: string) {
    setOcupado(true);
    setError('');
    try {
      show(await save());
    } catch (reason) {
      show(publicacion);
      setError(textoDeError(reason, failure));
    }
    setOcupado(false);
  }

  return {
    publicacion,
    cargando: query.isLoading,
    ocupado,
    error:
      error ||
      (query.error
        ? textoDeError(query.error, traducir('No se pudo cargar el estado de publicación'))
        : ''),
    direccion:
      publicacion.slug && window.location.origin + direccionPublica(kind, publicacion.slug),
    publicar: () =>
      change(
        () => publicar(kind, id, publicacion.include_tree, getToken()),
        traducir('No se pudo publicar'),
      ),
    despublicar: () =>
      change(() => despublicar(kind, id, getToken()), traducir('No se pudo hacer privado')),
    cambiarArbol: (include: boolean) => {
      show({ ...publicacion, include_tree: include });
      return change(
        () => publicar(kind, id, include, getToken()),
        traducir('No se pudo actualizar'),
      );
    },
  };
}
