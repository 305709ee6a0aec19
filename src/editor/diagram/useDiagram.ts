import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { messageOf } from '../../platform/messageOf';
import { whenReachable } from '../../ui/whenReachable';
import { loadDiagramRenderer } from './loadDiagramRenderer';

interface Drawn {
  svg: string;
  error: string;
}

const NOTHING: Drawn = { svg: '', error: '' };

let count = 0;

/** The drawing of a text, drawn anew whenever the text changes. The last one stays until then. */
export function useDiagram(code: string): Drawn {
  const [drawn, setDrawn] = useState(NOTHING);
  // The renderer names elements of the page after it.
  const [id] = useState(() => `qv-diagram-${Date.now()}-${++count}`);
  useEffect(() => {
    if (!code) {
      setDrawn(NOTHING);
      return;
    }
    let isOvertaken = false;
    draw(id, code).then((result) => {
      if (!isOvertaken) setDrawn(result);
    });
    return () => {
      isOvertaken = true;
    };
  }, [id, code]);
  return drawn;
}

async function draw(id: string, code: string): Promise<Drawn> {
  try {
    // Each kind of diagram has files of its own, which come with the first one.
    const { svg } = await whenReachable(async () => (await loadDiagramRenderer()).render(id, code));
    return { svg, error: '' };
  } catch (error) {
    return { svg: '', error: messageOf(error) || traducir('No se pudo renderizar el diagrama') };
  }
}
