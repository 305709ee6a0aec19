import { useState } from 'react';
import { traducir } from '../../i18n';
import { readText, writeText } from '../../platform/storage';
import type { SpeakerConfusion } from '../../records/actionItem';
import { Button } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import styles from './RecapActionItemsSection.module.css';

type Persona = SpeakerConfusion['a'];

interface SpeakerConfusionCardProps {
  recapId: string;
  confusiones: readonly SpeakerConfusion[];
  ocupado: boolean;
  onUnificar: (queda: Persona, sacar: Persona) => void;
}

/** Asks whether two people of a recap are one, a pair at a time. */
export function SpeakerConfusionCard({
  recapId,
  confusiones,
  ocupado,
  onUnificar,
}: SpeakerConfusionCardProps) {
  const [dismissed, setDismissed] = useState<readonly string[]>([]);
  const found = confusiones.find((pair) => {
    const key = confusionKey(recapId, pair);
    return !dismissed.includes(key) && readText(key) !== '1';
  });
  if (!found) return null;

  const { a, b } = found;
  const renglones = ({ n }: Persona) => traducir('{{n}} renglones', { n });
  const areTwo = () => {
    const key = confusionKey(recapId, found);
    writeText(key, '1');
    setDismissed([...dismissed, key]);
  };
  return (
    <div role="status" className={styles.confusion}>
      <p>
        {traducir(
          'En este recap aparecen {{a}} ({{na}}) y {{b}} ({{nb}}). ¿Son la misma persona? Si el recap los confundió, corregí todo de una vez.',
          { a: a.name, na: renglones(a), b: b.name, nb: renglones(b) },
        )}
      </p>
      <div>
        {[
          { queda: a, sacar: b },
          { queda: b, sacar: a },
        ].map(({ queda, sacar }) => (
          <Button
            key={queda.id}
            size="sm"
            variant="primary"
            disabled={ocupado}
            onClick={() => onUnificar(queda, sacar)}
          >
            {traducir('Todo es {{nombre}}', { nombre: queda.name })}
          </Button>
        ))}
        <Button size="sm" disabled={ocupado} onClick={areTwo}>
          {traducir('Son distintas')}
        </Button>
        {ocupado && <Spinner size="sm" />}
      </div>
    </div>
  );
}

/** In the browser storage, whichever of the two comes first. */
const confusionKey = (recapId: string, { a, b }: SpeakerConfusion): string =>
  `qv-confusion:${recapId}:${[String(a.id), String(b.id)].sort().join('-')}`;
