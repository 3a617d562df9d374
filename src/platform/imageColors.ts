const KINDS = [
  'dominant',
  'average',
  'vibrant',
  'darkVibrant',
  'lightVibrant',
  'darkMuted',
  'lightMuted',
  'muted',
  // what an iPhone names instead
  'primary',
  'secondary',
  'background',
  'detail',
];

/** The picture's colours, the most telling first; one colour may come more than once. */
export async function readImageColors(address: string): Promise<string[]> {
  // Few ever need it, and in a browser it is a large piece of code.
  const { getColors } = await import('react-native-image-colors');
  const colors = await getColors(address, { fallback: '#228B22', cache: false, quality: 'highest' });
  const found = new Map(Object.entries(colors));
  return KINDS.flatMap((kind) => found.get(kind)?.toUpperCase() ?? []);
}
