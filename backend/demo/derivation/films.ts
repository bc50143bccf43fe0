/*
 * Lists the demo's films as records with a length, a preview picture and a video path, skipping
 * films without a video on disk. Only the small note is read while the list is made; picture and
 * video go to the file store as functions that read them on first request.
 */
import { existsSync, readFileSync } from 'node:fs';
import { FILMS } from '../definitions/films';
import type { DemoRecord } from '../DemoStore';
import type { DemoFiles } from './DemoFiles';

const placeOf = (file: string): URL => new URL(`../films/${file}`, import.meta.url);

/** Length of a film in seconds, which its recorder has written beside it. */
interface Note {
  readonly seconds: number;
}

/** Those that have been recorded. */
export function deriveFilms(files: DemoFiles): DemoRecord[] {
  // The video alone decides whether a film is listed, so its JSON note must lie beside it: without
  // the note this throws and no list is made.
  return FILMS.filter(({ id }) => existsSync(placeOf(`${id}.mp4`))).map(({ id, kind, name }) => {
    const { seconds } = JSON.parse(readFileSync(placeOf(`${id}.json`), 'utf8')) as Note;
    const [minutes, rest] = [Math.floor(seconds / 60), Math.round(seconds % 60)];
    return {
      id,
      v_type: kind,
      video_name: name,
      videotime: [minutes, rest].map((part) => String(part).padStart(2, '0')).join(':'),
      view: '0',
      v_image: files.add(`film/${id}.jpg`, 'image/jpeg', () => readFileSync(placeOf(`${id}.jpg`))),
      url: files.add(`film/${id}.mp4`, 'video/mp4', () => readFileSync(placeOf(`${id}.mp4`))),
    };
  });
}
