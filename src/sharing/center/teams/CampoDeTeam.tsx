import { type ComponentProps, useEffect, useEffectEvent, useRef, useState } from 'react';

interface CampoDeTeamProps
  extends Pick<ComponentProps<'input'>, 'placeholder' | 'maxLength' | 'className'> {
  guardado: string;
  /** Answers whether it was saved; what wasn't stays written. */
  onGuardar: (text: string) => Promise<boolean>;
  /** What is stored of what was typed; null for nothing that can be. */
  forma: (typed: string) => string | null;
  multilinea?: boolean;
  /** Begins with everything selected, ready to be typed over. */
  elegido?: boolean;
}

/** A text that is saved when its field is left, also when the whole dialog goes with it. */
export function CampoDeTeam({
  guardado,
  onGuardar,
  forma,
  multilinea = false,
  elegido = false,
  ...field
}: CampoDeTeamProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const input = useRef<HTMLInputElement & HTMLTextAreaElement>(null);

  async function leave() {
    if (typed === null) return;
    const text = forma(typed);
    const isNew = text !== null && text !== guardado;
    if (!isNew || (await onGuardar(text))) setTyped(null);
  }
  const leaveWithTheDialog = useEffectEvent(leave);
  useEffect(() => () => void leaveWithTheDialog(), []);
  useEffect(() => {
    if (elegido) input.current?.select();
  }, [elegido]);

  const Tag = multilinea ? 'textarea' : 'input';
  return (
    <Tag
      {...field}
      ref={input}
      aria-label={field.placeholder}
      rows={multilinea ? 2 : undefined}
      value={typed ?? guardado}
      onChange={(event) => setTyped(event.target.value)}
      onBlur={leave}
      onKeyDown={(event) => {
        if (!multilinea && event.key === 'Enter') event.currentTarget.blur();
      }}
    />
  );
}
