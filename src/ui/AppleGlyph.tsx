/** The Apple logo, for the buttons that Apple asks to carry it. */
export function AppleGlyph({ size = 22, color = '#fff' }: { size?: number; color?: string }) {
  return (
    <svg
      viewBox="0 0 384 512"
      width={size}
      height={(size * 512) / 384}
      fill={color}
      aria-hidden="true"
    >
      <path d="M264 16c3 28-8 54-24 73s-41 32-65 30c-3-26 9-53 24-70 17-19 44-32 65-33Z" />
      <path d="M200 142c26 0 46-20 86-20 32 0 60 18 76 40-32 20-50 50-50 86 0 44 26 74 62 88-10 32-28 64-50 94s-40 52-68 52c-26 0-36-16-66-16s-41 16-66 16c-28 0-50-27-70-58C24 380 8 326 8 272c0-92 58-146 118-146 32 0 52 16 74 16Z" />
    </svg>
  );
}
