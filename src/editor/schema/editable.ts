import { createContext, useContext } from 'react';

/** Whether the text around a block can be edited now. */
export const EditableContext = createContext(false);

export const useIsEditable = () => useContext(EditableContext);
