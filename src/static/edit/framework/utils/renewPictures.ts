/** Asks again for pictures that failed to load, which browsers never do by themselves. */
export function renewPictures(): void {
  for (const picture of document.images) {
    const address = picture.getAttribute('src');
    if (address && picture.complete && !picture.naturalWidth) picture.src = address;
  }
}
