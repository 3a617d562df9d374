// Not localStorage: it ends at five million characters and blocks the page while it writes.
export { browserTexts as keyValueStore } from './browserRecords';
