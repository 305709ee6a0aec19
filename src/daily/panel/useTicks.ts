import { useState } from 'react';
import type { LineState } from '../../records/lines/types';
import { claveSinAcentos } from '../../records/names';
import { mostrarError } from '../../ui/kit';
import { type EstadosDelDia, estadoDeRenglon } from '../lines/lineStates';
import { NO_SE_PUDO, useTareaDeRenglon } from '../lines/useTareaDeRenglon';

type Estado = LineState['estado'];

/** Ticks the tasks of a day off. A tick shows at once, until the server says the same or refuses it. */
export function useTicks(date: string, estados: EstadosDelDia) {
  const { marcarHecha } = useTareaDeRenglon();
  const [ticks, setTicks] = useState<ReadonlyMap<string, Estado>>(new Map());
  const known = (text: string) => estadoDeRenglon(estados, text)?.estado ?? null;
  const put = (text: string, estado: Estado) =>
    setTicks((all) => new Map(all).set(claveSinAcentos(text), estado));
  const drop = (key: string) =>
    setTicks((all) => new Map([...all].filter(([each]) => each !== key)));

  // What the server knows by now needs no tick, and may change elsewhere.
  const settled = [...ticks].find(([key, estado]) => (estados.get(key)?.estado ?? null) === estado);
  if (settled) drop(settled[0]);

  const estadoDe = (text: string): Estado => {
    const tick = ticks.get(claveSinAcentos(text));
    return tick === undefined ? known(text) : tick;
  };
  async function alternar(text: string) {
    const line = estadoDeRenglon(estados, text);
    if (!line || line.dismissed) return;
    const before = estadoDe(text);
    const isDone = before !== 'hecha';
    put(text, isDone ? 'hecha' : null);
    try {
      await marcarHecha(date, line, isDone);
    } catch (error) {
      console.error('[Intelligence] marcar hecha:', error);
      drop(claveSinAcentos(text));
      mostrarError(NO_SE_PUDO.marcar);
    }
  }
  return { estadoDe, alternar };
}

export type Ticks = ReturnType<typeof useTicks>;
