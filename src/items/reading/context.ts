import { createContext } from 'react';

/** What a text that is only read needs to know of the things it names. */
export interface Lectura {
  /** The address under which a stored file can be seen, given the one that the text holds. */
  archivo(address: string): string;
  /** Leads to another document; null for one that this reader doesn't get to see. */
  documento(id: string): string | null;
}

export const LecturaContext = createContext<Lectura>({
  archivo: (address) => address,
  documento: () => null,
});
