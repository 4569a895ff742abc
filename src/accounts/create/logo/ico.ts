const HEADER_BYTES = 6;
const ENTRY_BYTES = 16;

/** Packs square PNG files into one ICO file. */
export function encodeIco(images: readonly { side: number; png: Blob }[]): Blob {
  const directory = new DataView(new ArrayBuffer(HEADER_BYTES + ENTRY_BYTES * images.length));
  // File type 1 is an icon.
  directory.setUint16(2, 1, true);
  directory.setUint16(4, images.length, true);
  let offset = directory.byteLength;
  for (const [index, { side, png }] of images.entries()) {
    const entry = HEADER_BYTES + ENTRY_BYTES * index;
    // A side of 256 is written as 0.
    directory.setUint8(entry, side % 256);
    directory.setUint8(entry + 1, side % 256);
    // One colour plane of 32 bits per pixel.
    directory.setUint16(entry + 4, 1, true);
    directory.setUint16(entry + 6, 32, true);
    directory.setUint32(entry + 8, png.size, true);
    directory.setUint32(entry + 12, offset, true);
    offset += png.size;
  }
  return new Blob([directory.buffer, ...images.map(({ png }) => png)], { type: "image/x-icon" });
}
