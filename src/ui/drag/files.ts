/** Whether files of the person's device are dragged, and nothing of the page. */
export const bringsFiles = ({ dataTransfer }: { dataTransfer: DataTransfer }): boolean =>
  dataTransfer.types.includes('Files');
