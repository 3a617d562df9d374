function pairsOf(text: string) {
  const pairs = new Set<string>();
  const plain = ` ${text.toLowerCase().trim()} `;
  for (let start = 0; start < plain.length - 1; start++) pairs.add(plain.slice(start, start + 2));
  return pairs;
}

/** Taking thousands of names apart is what costs time, and they are the same at every search. */
const known = new Map<string, Set<string>>();

/** How alike texts are to `text`, from 0 to 1, by the pairs of letters that they share. */
export function similarityTo(text: string) {
  const wanted = Array.from(pairsOf(text));
  return (other: string) => {
    let pairs = known.get(other);
    if (!pairs) known.set(other, (pairs = pairsOf(other)));
    let shared = 0;
    for (const pair of wanted) if (pairs.has(pair)) shared++;
    return (2 * shared) / (wanted.length + pairs.size);
  };
}
