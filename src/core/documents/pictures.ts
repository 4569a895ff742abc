/** A picture of a drawn block at twice its size, whole even where it is scrolled or cut off on the screen. */
export async function snapshot(block: HTMLElement, type: "png" | "jpeg" = "png"): Promise<Blob> {
  const { domToBlob } = await import("modern-screenshot");
  const backgroundColor = getComputedStyle(document.body).backgroundColor;
  return domToBlob(block, { scale: 2, type: `image/${type}`, quality: 0.95, backgroundColor });
}

/** A QR code as the address of a picture. */
export async function qrCode(text: string, size = 256): Promise<string> {
  const { toDataURL } = await import("qrcode");
  return toDataURL(text, { width: size, margin: 2 });
}
