const FONT = '11px "Inter Variable", sans-serif';

export type Dash = readonly [on: number, off: number];

interface RuleStyle {
  width?: number;
  dash?: Dash;
}

interface TextStyle {
  align?: CanvasTextAlign;
  bold?: boolean;
  /** Surrounds the letters, so that they stay readable over bars and lines. */
  halo?: string;
}

/** Draws in layout pixels. Straight lines and boxes snap to device pixels, so they are sharp at any pixel ratio. */
export class Pen {
  readonly ctx: CanvasRenderingContext2D;
  ratio = 1;
  private isBold = false;

  constructor(ctx: CanvasRenderingContext2D) {
    this.ctx = ctx;
  }

  /** Resizing also clears the canvas and resets its drawing state. */
  resize(width: number, height: number, ratio: number): void {
    const { ctx } = this;
    this.ratio = ratio;
    ctx.canvas.width = Math.round(width * ratio);
    ctx.canvas.height = Math.round(height * ratio);
    ctx.scale(ratio, ratio);
    ctx.font = FONT;
    ctx.textBaseline = "middle";
    ctx.lineJoin = "bevel";
    this.isBold = false;
  }

  snap(position: number): number {
    return Math.round(position * this.ratio) / this.ratio;
  }

  /** A length of whole device pixels, at least one. */
  size(length: number): number {
    return Math.max(1, Math.round(length * this.ratio)) / this.ratio;
  }

  /** Fills with the current fill style, for runs of boxes in one colour. */
  rect(x: number, y: number, width: number, height: number): void {
    this.ctx.fillRect(this.snap(x), this.snap(y), this.size(width), this.size(height));
  }

  box(x: number, y: number, width: number, height: number, color: string): void {
    this.ctx.fillStyle = color;
    this.rect(x, y, width, height);
  }

  horizontal(y: number, from: number, to: number, color: string, { width = 1, dash }: RuleStyle = {}): void {
    const top = this.snap(y) - Math.floor(width / 2);
    const middle = top + this.size(width) / 2;
    if (dash) this.segment(from, middle, to, middle, color, { width: this.size(width), dash });
    else this.box(from, top, to - from, width, color);
  }

  vertical(x: number, from: number, to: number, color: string, dash?: Dash): void {
    const middle = this.snap(x) + this.size(1) / 2;
    if (dash) this.segment(middle, from, middle, to, color, { width: this.size(1), dash });
    else this.box(x, from, 1, to - from, color);
  }

  segment(x1: number, y1: number, x2: number, y2: number, color: string, style: RuleStyle): void {
    this.ctx.beginPath();
    this.ctx.moveTo(x1, y1);
    this.ctx.lineTo(x2, y2);
    this.stroke(color, style);
  }

  /** Strokes the current path. */
  stroke(color: string, { width = 1, dash }: RuleStyle): void {
    const { ctx } = this;
    ctx.strokeStyle = color;
    ctx.lineWidth = width;
    if (dash) ctx.setLineDash(dash);
    ctx.stroke();
    if (dash) ctx.setLineDash([]);
  }

  text(
    text: string,
    x: number,
    y: number,
    color: string,
    { align = "left", bold = false, halo }: TextStyle = {},
  ): void {
    const { ctx } = this;
    this.setBold(bold);
    ctx.textAlign = align;
    if (halo) {
      ctx.strokeStyle = halo;
      ctx.lineWidth = 4;
      ctx.strokeText(text, x, y);
    }
    ctx.fillStyle = color;
    ctx.fillText(text, x, y);
  }

  measure(text: string, bold = false): number {
    this.setBold(bold);
    return this.ctx.measureText(text).width;
  }

  /** Clips `paint` to a band of the plot. */
  clipped(top: number, width: number, height: number, paint: () => void): void {
    const { ctx, isBold } = this;
    ctx.save();
    ctx.beginPath();
    ctx.rect(0, this.snap(top), this.size(width), this.size(height));
    ctx.clip();
    try {
      paint();
    } finally {
      ctx.restore();
      this.isBold = isBold;
    }
  }

  /** Setting a font makes the browser parse it, so it is set only when it changes. */
  private setBold(bold: boolean): void {
    if (bold !== this.isBold) this.ctx.font = bold ? `600 ${FONT}` : FONT;
    this.isBold = bold;
  }
}
