import { useEffect, useState } from 'react';

interface TarjetaProps {
  url: string;
  size?: number;
  alt?: string;
}

/** An address to open on the phone. The tile is white in every theme, or cameras don't read it. */
export function TarjetaQR({ url, size = 104, alt = '' }: TarjetaProps) {
  const [image, setImage] = useState<string | null>(null);

  useEffect(() => {
    let current = true;
    setImage(null);
    if (url) {
      drawCode(url, size).then(
        (drawn) => current && setImage(drawn),
        () => {},
      );
    }
    return () => {
      current = false;
    };
  }, [url, size]);

  return (
    <span
      style={{
        display: 'block',
        flex: 'none',
        width: size + 12,
        height: size + 12,
        padding: 6,
        borderRadius: 12,
        background: '#fff',
      }}
    >
      {image && <img src={image} width={size} height={size} alt={alt} />}
    </span>
  );
}

async function drawCode(url: string, size: number): Promise<string> {
  const { toDataURL } = await import('qrcode');
  return toDataURL(url, { width: size * 2, margin: 1 });
}
