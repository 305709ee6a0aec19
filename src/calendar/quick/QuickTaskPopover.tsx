import { SquareCheckBig } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import { BotonMarca } from '../../taskPieces/editor/piezas';
import type { Point } from '../contexts';
import { nombreDelDia } from '../names';
import { bucketOfDay, DUE_BUCKET_CHIPS, type DueBucket, dueBucketToDate } from './buckets';
import { FloatingCard } from './FloatingCard';
import { QuickFoot, QuickHead, QuickTitle } from './pieces';
import styles from './Quick.module.css';

export interface QuickTaskRecord {
  title: string;
  dateStr: string | null;
}

interface QuickTaskPopoverProps {
  dateStr: string | null;
  clickPos: Point | null;
  onSave: (record: QuickTaskRecord) => void;
  onOpenDetail: (record: QuickTaskRecord) => void;
  onClose: () => void;
}

const ACENTO = '#1C82FF';

/** Writes a task on a day. */
export function QuickTaskPopover(props: QuickTaskPopoverProps) {
  const { dateStr, clickPos, onSave, onOpenDetail, onClose } = props;
  const [title, setTitle] = useState('');
  const [bucket, setBucket] = useState<DueBucket>(() => bucketOfDay(dateStr));
  const record = () => ({ title: title.trim(), dateStr: dueBucketToDate(bucket) ?? dateStr });
  const save = () => {
    if (title.trim()) onSave(record());
  };
  const day = dateStr ? nombreDelDia(dateStr) : traducir('Sin fecha');
  return (
    <FloatingCard
      at={clickPos}
      width={320}
      label={traducir('Nueva tarea')}
      unsaved={title !== ''}
      onClose={onClose}
      alinear="centro"
    >
      <QuickHead Icono={SquareCheckBig} colour={ACENTO} title={day} onClose={onClose} />
      <QuickTitle
        label={traducir('Título de la tarea')}
        value={title}
        onChange={setTitle}
        onEnter={save}
      />
      <div className={styles.chips}>
        {DUE_BUCKET_CHIPS.map(({ key, label, color }) => (
          <BotonMarca
            key={key}
            label={label}
            color={color}
            activa={key === bucket}
            onCambiar={() => setBucket(key)}
          />
        ))}
      </div>
      <QuickFoot
        label={traducir('Agregar')}
        canSave={title.trim() !== ''}
        onSave={save}
        onMore={() => onOpenDetail(record())}
      />
    </FloatingCard>
  );
}
