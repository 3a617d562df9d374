import dayjs from 'dayjs';

const units: [number, string][] = [
  [86_400, 'day ago'],
  [3_600, 'hour ago'],
  [60, 'min ago'],
];

/** The largest unit alone. A notice dated ahead of the phone's clock is new. */
export function getTimeDiff(created_on: string | undefined, now: number): string {
  const seconds = Math.max(Math.trunc((now - dayjs(created_on ?? NaN).valueOf()) / 1000) || 0, 0);
  const [size, words] = units.find(([unit]) => seconds >= unit) ?? [1, 'sec ago'];
  return `${Math.floor(seconds / size)} ${words}`;
}
