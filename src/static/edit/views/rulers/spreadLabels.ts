/** A text on a row of dimensions. */
export interface RowLabel {
  /** Where it belongs along the row. */
  readonly middle: number;
  readonly width: number;
}

/** Labels that share their room: the first, how many, and where the middle of the first comes to stand. */
interface Cluster {
  readonly from: number;
  count: number;
  sum: number;
}

/**
 * Where the labels of a row have to stand so that none covers another: as near as can be to where they belong, in the
 * same order. Those with room of their own stay.
 * @param labels by their middles, rising
 */
export function spreadLabels(labels: readonly RowLabel[]): number[] {
  // Each label's place when all stand as close as possible, from the first on.
  const packed: number[] = [];
  labels.forEach(({ width }, i) => packed.push(i ? packed[i - 1]! + (labels[i - 1]!.width + width) / 2 : 0));
  const wished = labels.map(({ middle }, i) => middle - packed[i]!);
  const clusters: Cluster[] = [];
  wished.forEach((sum, from) => {
    let last: Cluster = { from, count: 1, sum };
    for (let before = clusters.at(-1); before && mean(before) > mean(last); before = clusters.at(-1)) {
      last = { from: before.from, count: before.count + last.count, sum: before.sum + last.sum };
      clusters.pop();
    }
    clusters.push(last);
  });
  return clusters.flatMap((cluster) =>
    packed.slice(cluster.from, cluster.from + cluster.count).map((place) => place + mean(cluster)),
  );
}

const mean = ({ sum, count }: Cluster): number => sum / count;
