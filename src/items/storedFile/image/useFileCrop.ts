import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { uploadCroppedImage } from '../../../backend/assets';
import { manageFileCropGet, manageFileCropSet } from '../../../backend/calls/files';
import { showInReading } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import type { CropRect } from '../../../records/storage';
import { cambioOptimista } from '../../../ui/kit';
import type { Shown } from '../tools/ViewerTools';
import { cropImageToBlob } from './cropImageToBlob';

interface FileCrop {
  crop: CropRect | null;
  /** A picture of the part alone, for places that know nothing but addresses. */
  croppedUrl: string | null;
}

const WHOLE: FileCrop = { crop: null, croppedUrl: null };

/** Which part of a stored picture is shown. `saved` is undefined until that is known. */
export function useFileCrop({ file, workspaceId }: Shown, isRecord: boolean) {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const owner = file.workspace_id || workspaceId;
  const queryKey = ['crop of a file', owner, file.id];
  const isListed = file.crop !== undefined || Boolean(file.cropped_url);
  const { data: saved } = useQuery<FileCrop>({
    queryKey,
    queryFn: () => manageFileCropGet(file.id, owner, getToken()),
    enabled: isRecord,
    staleTime: 0,
    gcTime: 0,
    refetchOnWindowFocus: false,
    ...(isListed && {
      initialData: { crop: file.crop ?? null, croppedUrl: file.cropped_url ?? null },
    }),
  });
  const [isApplying, setApplying] = useState(false);

  /** A copy that can't be made isn't needed: the viewer then draws the part itself. */
  const materialise = async (source: string | null, crop: CropRect) => {
    try {
      const image = await cropImageToBlob(source, crop, { quality: 0.9 });
      return await uploadCroppedImage(owner, image, getToken());
    } catch (error) {
      console.warn('materialize crop failed, keeping non-destructive crop:', error);
      return null;
    }
  };

  /** Null shows it whole again. `source` is the picture as it is shown. */
  const applyCrop = async (crop: CropRect | null, source: string | null) => {
    const before = saved?.croppedUrl;
    setApplying(true);
    await cambioOptimista({
      async guardar() {
        const copy = crop && (await materialise(source, crop));
        await manageFileCropSet(file.id, owner, crop, getToken(), copy?.url, copy?.path);
        void showInReading<FileCrop>(client, queryKey, { crop, croppedUrl: copy?.url ?? null });
        if (!crop) announce([before], file.file_url);
        else if (copy) announce([file.file_url, before], copy.url);
      },
      error: traducir('No se pudo guardar el recorte.'),
    });
    setApplying(false);
    sendWindowEvent('qv:files-updated', { workspaceId: owner });
  };

  /** Texts that show the picture under one of these addresses are to show the other. */
  const announce = (from: (string | null | undefined)[], toUrl: string) => {
    const fromUrls = [...new Set(from)].filter((url) => url && url !== toUrl) as string[];
    if (fromUrls.length === 0) return;
    sendWindowEvent('qv:image-cropped', { workspaceId: owner, fileId: file.id, fromUrls, toUrl });
  };

  return { saved: isRecord ? saved : WHOLE, isApplying, applyCrop };
}
