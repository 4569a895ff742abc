import {
  createSurface,
  decodePicture,
  drawPart,
  type Picture,
  sample,
  toDataUrl,
  toPng,
  wholeBox,
} from "./canvas";
import { encodeIco } from "./ico";
import { type Box, contentBounds, dominantColour, hasOpaqueCorners } from "./pixels";

/** The images of a white-label app as data URLs, with the colour and size of the picture they were made from. */
export interface BrandLogoSet {
  logo: string;
  logo192: string;
  logo512: string;
  ico: string;
  color: string | undefined;
  width: number;
  height: number;
}

export const LOGO_SIZE = { maxBytes: 8 * 1024 * 1024, message: "Logo must be smaller than 8 MB" };

const MIN_SIDE = 64;
const MAX_LOGO_SIDE = 1024;
const SAMPLE_SIDE = 400;
const ICON_MARGIN = 0.08;
const ICO_SIDES = [16, 32, 48, 64, 128, 256];

/** The part of the picture that holds the logo, without its empty margins. */
function findLogoContentBox(picture: Picture): Box {
  const scale = Math.min(1, SAMPLE_SIDE / Math.max(picture.width, picture.height));
  const box = contentBounds(sample(picture, picture.width * scale, picture.height * scale));
  if (!box) return wholeBox(picture);
  return {
    left: box.left / scale,
    top: box.top / scale,
    width: box.width / scale,
    height: box.height / scale,
  };
}

/** A near-square with opaque corners is an icon already: it is used whole, without a margin. */
function isFullBleedLogo(picture: Picture): boolean {
  const { width, height } = picture;
  return (
    Math.abs(width - height) / Math.max(width, height) <= 0.06 && hasOpaqueCorners(sample(picture, 32, 32))
  );
}

const dominantLogoColour = (picture: Picture) => dominantColour(sample(picture, 64, 64));

/** `content` is undefined for a full-bleed picture, here and below. */
function renderLogoSquare(picture: Picture, side: number, content: Box | undefined) {
  const surface = createSurface(side, side);
  surface.imageSmoothingQuality = "high";
  if (!content) return drawPart(surface, picture, wholeBox(picture));
  const scale = (side - 2 * Math.round(ICON_MARGIN * side)) / Math.max(content.width, content.height);
  const [width, height] = [content.width * scale, content.height * scale];
  return drawPart(surface, picture, content, {
    left: (side - width) / 2,
    top: (side - height) / 2,
    width,
    height,
  });
}

function renderMainLogo(picture: Picture, content: Box | undefined) {
  if (!content) return renderLogoSquare(picture, Math.min(MAX_LOGO_SIDE, picture.width), content);
  const scale = Math.min(1, MAX_LOGO_SIDE / Math.max(content.width, content.height));
  return drawPart(createSurface(content.width * scale, content.height * scale), picture, content);
}

async function buildIcoFile(picture: Picture, content: Box | undefined): Promise<string> {
  const images = [];
  for (const side of ICO_SIDES)
    images.push({ side, png: await toPng(renderLogoSquare(picture, side, content)) });
  return toDataUrl(encodeIco(images));
}

async function renderLogoSet(picture: Picture): Promise<BrandLogoSet> {
  const content = isFullBleedLogo(picture) ? undefined : findLogoContentBox(picture);
  const encode = async (surface: CanvasRenderingContext2D) => toDataUrl(await toPng(surface));
  return {
    logo: await encode(renderMainLogo(picture, content)),
    logo512: await encode(renderLogoSquare(picture, 512, content)),
    logo192: await encode(renderLogoSquare(picture, 192, content)),
    ico: await buildIcoFile(picture, content),
    color: dominantLogoColour(picture),
    width: picture.width,
    height: picture.height,
  };
}

function refuseAsNoImage(): never {
  throw new Error("This file is not an image");
}

/** Makes all images of an app from one picture. Rejects with a message for the user. */
export async function processBrandLogo(file: Blob): Promise<BrandLogoSet> {
  const picture = await decodePicture(file).catch(refuseAsNoImage);
  if (Math.min(picture.width, picture.height) < MIN_SIDE)
    throw new Error("Logo is too small (at least 512 x 512 is best)");
  // Browsers refuse to read some SVG files back from a canvas.
  return renderLogoSet(picture).catch(refuseAsNoImage);
}
