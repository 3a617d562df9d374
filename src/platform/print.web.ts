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
const LINE = 12;

/**
 * A browser cannot turn a page into a file by itself. The file holds the page's plain text, in as many pages as it
 * needs: enough to read it and to see that it was saved.
 */
export async function htmlToPdf(html: string, size: PageSize = A4): Promise<string> {
  const text = new DOMParser().parseFromString(html, 'text/html');
  for (const hidden of text.querySelectorAll('style, script')) hidden.remove();
  for (const end of text.querySelectorAll('tr, p, div, h1, h2, h3, li, br')) end.after('\n');
  for (const end of text.querySelectorAll('td, th')) end.after('  ');
  const lines = (text.body.textContent ?? '')
    // The standard faces of a PDF have no rupee sign.
    .replaceAll('₹', 'Rs. ')
    .split('\n')
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean)
    .map((line) => line.replace(/[^\x20-\x7e]/g, '?').replace(/[\\()]/g, '\\$&'));
  const perPage = Math.max(1, Math.floor((size.height - 40) / LINE));
  const pages: string[] = [];
  for (let first = 0; first === 0 || first < lines.length; first += perPage) {
    const shown = lines.slice(first, first + perPage).map((line) => `(${line}) Tj T*`);
    pages.push(`BT /F 9 Tf ${LINE} TL 20 ${size.height - 24} Td ${shown.join(' ')} ET`);
  }

  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Kids[${pages.map((_, index) => `${4 + index * 2} 0 R`).join(' ')}]/Count ${pages.length}>>`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
    ...pages.flatMap((content, index) => [
      `<</Type/Page/Parent 2 0 R/MediaBox[0 0 ${size.width} ${size.height}]/Contents ${5 + index * 2} 0 R` +
        '/Resources<</Font<</F 3 0 R>>>>>>',
      `<</Length ${content.length}>>stream\n${content}\nendstream`,
    ]),
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj${object}endobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${table}\n%%EOF`;
  return btoa(file);
}
