import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { ServerFunctionError } from '../../backend/caller';
import { authMfa } from '../../backend/signIn/requests';
import { traducir } from '../../i18n';
import { textoDeFallo } from '../../ui/textoDeError';

interface AltaDosPasos {
  factor_id: string;
  /** The picture to scan. */
  qr: string;
  /** The same key, for typing it. */
  secreto: string;
}

interface EnCurso {
  alta: AltaDosPasos | null;
  /** Shown once: the server knows only what they look like when somebody types one. */
  codigos: readonly string[];
}

const NADA: EnCurso = { alta: null, codigos: [] };

const STATUS = ['dos pasos'];
const UNDER_WAY = ['dos pasos', 'en curso'];

/** The second step of the sign-in: whether it is on, and what is under way. */
export function useDosPasos() {
  const client = useQueryClient();
  const [ocupado, setOcupado] = useState(false);
  const [error, setError] = useState('');
  const estado = useQuery({
    queryKey: STATUS,
    staleTime: 0,
    async queryFn() {
      const reply = await authMfa('listar');
      // Without a status no answer came.
      const { success, error: text = '', status = 503 } = reply;
      if (!success) throw new ServerFunctionError(text, status, {});
      const { activo = false, factores = [], codigos_restantes: restantes = 0 } = reply;
      return { activo, factores, restantes };
    },
  });
  // Whoever closes the settings too soon finds their recovery codes again.
  const { data: enCurso = NADA } = useQuery<EnCurso>({
    queryKey: UNDER_WAY,
    queryFn: () => NADA,
    enabled: false,
    gcTime: Number.POSITIVE_INFINITY,
  });
  const seguir = (next: Partial<EnCurso>) =>
    client.setQueryData<EnCurso>(UNDER_WAY, (now = NADA) => ({ ...now, ...next }));
  const leerDeNuevo = () => client.invalidateQueries({ queryKey: STATUS, exact: true });

  async function ocupadoCon<Reply>(work: () => Promise<Reply>): Promise<Reply> {
    setOcupado(true);
    setError('');
    try {
      return await work();
    } finally {
      setOcupado(false);
    }
  }

  return {
    estado,
    ...enCurso,
    ocupado,
    error,
    empezar: () =>
      ocupadoCon(async () => {
        const { success, error: failure, factor_id, qr, secreto } = await authMfa('alta');
        if (success && factor_id && qr && secreto) seguir({ alta: { factor_id, qr, secreto } });
        else setError(failure ? textoDeFallo(failure) : traducir('No se pudo iniciar'));
      }),
    cancelar() {
      seguir({ alta: null });
      setError('');
    },
    /** Answers whether the code was right. */
    confirmar: ({ factor_id }: AltaDosPasos, codigo: string) =>
      ocupadoCon(async () => {
        const reply = await authMfa('confirmar', { factor_id, codigo });
        if (reply.success) {
          seguir({ alta: null, codigos: reply.codigos_recuperacion ?? [] });
          void leerDeNuevo();
        } else {
          setError(reply.error ? textoDeFallo(reply.error) : traducir('Código incorrecto'));
        }
        return reply.success;
      }),
    /** These two throw the words of a refusal, for the dialog that asked for the password. */
    async generarCodigos(password: string) {
      const reply = await authMfa('regenerar_codigos', { password });
      if (!reply.success) throw new Error(reply.error || traducir('No se pudieron generar'));
      seguir({ codigos: reply.codigos_recuperacion ?? [] });
      void leerDeNuevo();
    },
    async desactivar(password: string) {
      const factor = estado.data?.factores.find(({ estado: is }) => is === 'verified');
      const reply = await authMfa('baja', { factor_id: factor?.id ?? '', password });
      if (!reply.success) throw new Error(reply.error || traducir('No se pudo desactivar'));
      seguir({ codigos: [] });
      await leerDeNuevo();
    },
    guardados: () => seguir({ codigos: [] }),
  };
}

export type DosPasos = ReturnType<typeof useDosPasos>;
