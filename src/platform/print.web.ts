import { themeFontFamily } from '@/core/theme';

import type { PageSize } from './print';

/** Opens the browser's print dialog for a page that is not the application's own. */
export async function printHtml(html: string): Promise<void> {
  const frame = document.createElement('iframe');
  // The page may not run anything: it stands beside the application, and not in a frame of its own origin.
  frame.setAttribute('sandbox', 'allow-same-origin allow-modals');
  frame.style.cssText = 'position:fixed;width:0;height:0;border:0';
  frame.srcdoc = html;
  const loaded = new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
  document.body.append(frame);
  await loaded;
  frame.contentWindow?.print();
  frame.remove();
}

const A4 = { width: 595, height: 842 };
const DOTS_PER_POINT = 3;
const [MARGIN, LINE, SIZE] = [20, 12, 9].map((points) => points * DOTS_PER_POINT);

/** The text as a reader sees it, without its looks. */
function linesOf(html: string) {
  const text = new DOMParser().parseFromString(html, 'text/html');
  for (const hidden of text.querySelectorAll('style, script')) hidden.remove();
  for (const block of text.querySelectorAll('tr, p, div, h1, h2, h3, li, br')) {
    block.before('\n');
    block.after('\n');
  }
  for (const cell of text.querySelectorAll('td, th')) cell.after(' ');
  const lines = (text.body.textContent ?? '').split('\n').map((line) => line.replace(/\s+/g, ' ').trim());
  return lines.filter(Boolean);
}

/**
 * A browser cannot turn a page into a file by itself. The file holds the page's plain text, in as many pages as it
 * needs: enough to read it and to see that it was saved. They are pictures, since a PDF's own letters have neither a
 * rupee sign nor Hindi.
 */
export async function htmlToPdf(html: string, { width, height }: PageSize = A4): Promise<string> {
  const canvas = document.createElement('canvas');
  canvas.width = width * DOTS_PER_POINT;
  canvas.height = height * DOTS_PER_POINT;
  const pen = canvas.getContext('2d', { alpha: false })!;
  pen.font = `${SIZE}px ${themeFontFamily.regular}, sans-serif`;

  const room = canvas.width - 2 * MARGIN;
  const rows = linesOf(html).flatMap((line) =>
    line.split(' ').reduce<string[]>((done, word) => {
      const longer = done.length > 0 ? `${done.at(-1)} ${word}` : word;
      return pen.measureText(longer).width > room ? [...done, word] : [...done.slice(0, -1), longer];
    }, []),
  );
  const perPage = Math.floor((canvas.height - 2 * MARGIN) / LINE);
  const pictures: string[] = [];
  for (let first = 0; first === 0 || first < rows.length; first += perPage) {
    pen.fillStyle = 'white';
    pen.fillRect(0, 0, canvas.width, canvas.height);
    pen.fillStyle = 'black';
    rows.slice(first, first + perPage).forEach((row, index) => pen.fillText(row, MARGIN, MARGIN + (index + 1) * LINE, room));
    pictures.push(atob(canvas.toDataURL('image/jpeg').split(',')[1]));
  }

  const stream = (content: string, members = '') =>
    `<</Length ${content.length}${members}>>\nstream\n${content}\nendstream`;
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
