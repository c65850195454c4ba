declare module 'subset-font' {
  export default function subsetFont(
    font: Buffer,
    text: string,
    options: { targetFormat: 'sfnt' | 'woff2'; preserveNameIds?: number[] },
  ): Promise<Buffer>;
}

// The package's main file cannot be imported by Node: its module build can.
declare module 'maxrects-packer/dist/maxrects-packer.mjs' {
  export * from 'maxrects-packer';
}
