import type { ReactNode } from 'react';

interface IconoProps {
  size?: number;
}

/** Drawn in the colour of the text around it. */
function Dibujo({ size = 32, children }: IconoProps & { children: ReactNode }) {
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth={1.5}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
    >
      {children}
    </svg>
  );
}

const PAGE = (
  <>
    <path d="M13.5 3H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V8.5z" />
    <path d="M13.5 3v5.5H19" />
  </>
);

export const IconoTareaHecha = (props: IconoProps) => (
  <Dibujo {...props}>
    <rect x="3" y="4" width="18" height="16" rx="2.5" />
    <path d="m6.5 9 1.3 1.3L10.3 8M13 9h4.5M7 15h10.5" />
  </Dibujo>
);

export const IconoDocumento = (props: IconoProps) => (
  <Dibujo {...props}>
    {PAGE}
    <path d="M8.5 13h7M8.5 16.5h4.5" />
  </Dibujo>
);

export const IconoCalendario = (props: IconoProps) => (
  <Dibujo {...props}>
    <rect x="3.5" y="5" width="17" height="15.5" rx="2.5" />
    <path d="M8 3v4M16 3v4M3.5 10h17" />
    <circle cx="12" cy="15" r="1.25" fill="currentColor" stroke="none" opacity={0.5} />
  </Dibujo>
);

export const IconoArchivo = (props: IconoProps) => <Dibujo {...props}>{PAGE}</Dibujo>;

export const IconoTarjeta = (props: IconoProps) => (
  <Dibujo {...props}>
    <rect x="3" y="5" width="18" height="14" rx="2.5" />
    <path d="M7 10h10M7 14h6" />
  </Dibujo>
);

export const IconoPersona = (props: IconoProps) => (
  <Dibujo {...props}>
    <circle cx="12" cy="8" r="4" />
    <path d="M4.5 20.5c.8-4 3.8-6 7.5-6s6.7 2 7.5 6" />
  </Dibujo>
);
