/**
 * Draws a QR code with the highest error correction, at a resolution that stays sharp when scaled. The white margin that
 * readers need is part of the picture: a forced dark mode changes the page around it.
 */
export async function drawQrCode(canvas: HTMLCanvasElement, text: string): Promise<void> {
  const { toCanvas } = await import("qrcode");
  const scale = 8;
  await toCanvas(canvas, text, { errorCorrectionLevel: "H", margin: 4, scale });
  // Below two pixels per module an ordinary screen blurs the code, so a long text makes it larger than its styled size.
  canvas.style.minWidth = canvas.style.minHeight = `${(canvas.width / scale) * 2}px`;
}
