/** What a workspace's stored files take. */
export type StorageUsage = {
  totalBytes: number;
  totalFiles: number;
  byType: Record<string, { bytes: number; count: number }>;
  biggest: { id: number | string; name: string; bytes: number; type: string }[];
};

/** The shown part of an image, in fractions of its width and height. */
export type CropRect = { x: number; y: number; w: number; h: number };
