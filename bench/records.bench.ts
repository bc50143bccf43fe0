import { Journal } from '@edit/framework/records/Journal';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { VO } from '@edit/framework/records/VO';
import { bench } from './bench';

const SIZES = [500, 5_000, 50_000];

function createRecords(count: number): KeyedCollection<VO> {
  const records = new KeyedCollection<VO>();
  for (let i = 0; i < count; i++) records.set(`r${i}`, new VO({ id: `r${i}`, width: i }));
  return records;
}

await bench('Building records and filing them', SIZES, (size) => size, createRecords);

await bench('Changing each record, and taking it back', SIZES, createRecords, (records) => {
  const journal = Journal.record(() => {
    for (const item of records.toArray()) item.setProperty('width', -1);
  });
  journal.undo();
});
