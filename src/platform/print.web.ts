import { readBlobAsDataAddress } from './dataAddress.web';
import type { PageSize } from './print';

/** Draws a page that is not the application's own, out of sight. */
async function openPage(html: string, width = 0) {
  const frame = document.createElement('iframe');
  // The page may not run anything: it stands beside the application, and not in a frame of its own origin.
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  frame.style.cssText = `position:fixed;width:${width}px;height:0;border:0`;
  frame.srcdoc = html;
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
  document.body.append(frame);
  await loaded;
  return frame;
}

/** Opens the browser's print dialog for such a page. */
export async function printHtml(html: string): Promise<void> {
  const frame = await openPage(html);
  frame.contentWindow?.print();
  frame.remove();
}

const A4 = { width: 595, height: 842 };
/** A small sheet has a smaller one. */
const MARGIN = 20;
const PIXELS_PER_POINT = 96 / 72;
const DOTS_PER_PIXEL = 2;

/** Where a sheet may end: below what stands side by side, so that no row, picture, line of text or signature is cut in two. */
function endsOf(page: Document) {
  const isWhole = (part: Element) => part.matches('tr, img') || getComputedStyle(part).breakInside === 'avoid';
  const parts = Array.from(page.body.querySelectorAll('*'))
    .filter(isWhole)
    .map((part) => part.getBoundingClientRect());
  const texts = page.createTreeWalker(page.body, NodeFilter.SHOW_TEXT);
  const range = page.createRange();
  while (texts.nextNode()) {
    range.selectNodeContents(texts.currentNode);
    parts.push(...range.getClientRects());
  }
  const ends = [0];
  for (const { top, bottom } of parts.sort((one, other) => one.top - other.top)) {
    // Rows touch each other.
    if (top > ends[0] - 1) ends.unshift(bottom);
    else ends[0] = Math.max(ends[0], bottom);
  }
  return ends.map(Math.ceil);
}

/** A page as a picture, and where its sheets begin. */
async function pictureOf(html: string, width: number, height: number) {
  // It is drawn as on a screen, but has the room of paper.
  const frame = await openPage(html.replaceAll('@media print', '@media all'), width);
  const page = frame.contentDocument!;
  page.body.style.margin = '0';
  // Nothing outside of a picture is loaded for it.
  const own = async (image: HTMLImageElement) => {
    const address = await fetch(image.src)
      .then(async (reply) => readBlobAsDataAddress(await reply.blob()))
      .catch(() => '');
    image.src = address;
    await image.decode().catch(() => image.remove());
  };
  await Promise.all(Array.from(page.images, own));

  const end = Math.ceil(page.body.getBoundingClientRect().height);
  const ends = endsOf(page);
  const starts = [0];
  for (let start = 0; start + height < end; starts.push(start)) {
    const next = start + height;
    start = ends.find((partEnd) => partEnd > start && partEnd <= next) ?? next;
  }
  const text = new XMLSerializer().serializeToString(page.documentElement);
  frame.remove();
  const picture = new Image();
  picture.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${end}"><foreignObject width="100%" height="100%">${text}</foreignObject></svg>`,
  )}`;
  await picture.decode();
  return { picture, sheets: starts.map((start, index) => ({ start, height: (starts[index + 1] ?? end) - start })) };
}

/**
 * A browser cannot turn a page into a file by itself. The file holds pictures of it, since a PDF's own letters have neither a
 * rupee sign nor Hindi.
 */
export async function htmlToPdf(html: string, { width, height }: PageSize = A4): Promise<string> {
  const inPixels = (points: number) => Math.floor(points * PIXELS_PER_POINT);
  const margin = Math.min(MARGIN, width / 30);
  const [room, top] = [inPixels(width - 2 * margin), inPixels(margin)];
  const { picture, sheets } = await pictureOf(html, room, inPixels(height - 2 * margin));
  const canvas = document.createElement('canvas');
  canvas.width = inPixels(width) * DOTS_PER_PIXEL;
  canvas.height = inPixels(height) * DOTS_PER_PIXEL;
  const pen = canvas.getContext('2d', { alpha: false })!;
  pen.scale(DOTS_PER_PIXEL, DOTS_PER_PIXEL);
  const pictures = sheets.map((sheet) => {
    pen.fillStyle = 'white';
    pen.fillRect(0, 0, canvas.width, canvas.height);
    pen.drawImage(picture, 0, sheet.start, room, sheet.height, top, top, room, sheet.height);
    return atob(canvas.toDataURL('image/jpeg').split(',')[1]);
  });

  const stream = (content: string, members = '') => `<</Length ${content.length}${members}>>\nstream\n${content}\nendstream`;
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Kids[${pictures.map((_, index) => `${4 + index * 2} 0 R`).join(' ')}]/Count ${pictures.length}>>`,
    // Every page shows its picture "P" in full.
    stream(`${width} 0 0 ${height} 0 0 cm /P Do`),
    ...pictures.flatMap((picture, index) => [
      `<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${width} ${height}]/Contents 3 0 R` +
        `/Resources<</XObject<</P ${5 + index * 2} 0 R>>>>>>`,
      stream(
        picture,
        `/Type/XObject/Subtype/Image/Width ${canvas.width}/Height ${canvas.height}` +
          '/ColorSpace/DeviceRGB/BitsPerComponent 8/Filter/DCTDecode',
      ),
    ]),
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer\n<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${table}\n%%EOF\n`;
  return btoa(file);
}
