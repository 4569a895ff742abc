/** A QR code as a data URL. */
export async function qrCode(text: string, size = 256): Promise<string> {
  const { toDataURL } = await import("qrcode");
  return toDataURL(text, { width: size, margin: 2 });
}
