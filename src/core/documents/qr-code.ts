/**
 * Draws a QR code with the highest error correction, at a resolution that stays sharp when scaled. The white margin that
 * readers need is part of the picture: a forced dark mode changes the page around it.
 */
export async function drawQrCode(canvas: HTMLCanvasElement, text: string): Promise<void> {
  const { toCanvas } = await import("qrcode");
  const scale = 8;
  await toCanvas(canvas, text, { errorCorrectionLevel: "H", margin: 4, scale });
  // An ordinary screen blurs modules of less than two pixels or of a fraction, so the code can exceed its styled size.
  const modules = canvas.width / scale;
  const pixels = Math.max(2, Math.ceil(canvas.clientWidth / modules));
  canvas.style.minWidth = canvas.style.minHeight = `${modules * pixels}px`;
}
