import { createContext, type ReactNode, useContext, useEffect, useMemo, useState } from 'react';

const CmdHeldContext = createContext({ cmdHeld: false });

/** Whether the command key is held down: screens then show their shortcuts. */
export const useCmdHeld = () => useContext(CmdHeldContext);

export function CmdHeldProvider({ children }: { children: ReactNode }) {
  const [cmdHeld, setCmdHeld] = useState(false);
  useEffect(() => {
    const onKey = ({ type, key }: KeyboardEvent) => {
      if (key === 'Meta') setCmdHeld(type === 'keydown');
    };
    // A key released outside the window sends nothing here.
    const onBlur = () => setCmdHeld(false);
    window.addEventListener('keydown', onKey);
    window.addEventListener('keyup', onKey);
    window.addEventListener('blur', onBlur);
    return () => {
      window.removeEventListener('keydown', onKey);
      window.removeEventListener('keyup', onKey);
      window.removeEventListener('blur', onBlur);
    };
  }, []);
  const value = useMemo(() => ({ cmdHeld }), [cmdHeld]);
  return <CmdHeldContext value={value}>{children}</CmdHeldContext>;
}
