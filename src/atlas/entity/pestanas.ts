/** The tabs of an entity's page, by the names under which they are asked for. */
export type Pestana = 'vos' | 'info' | 'reuniones' | 'tareas' | 'documentos' | 'conexiones';
