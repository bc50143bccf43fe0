/** Browsers never ask again for a picture that got lost on its way. */
export function renewPictures(): void {
  for (const picture of document.images) {
    const address = picture.getAttribute('src');
    if (address && picture.complete && !picture.naturalWidth) picture.src = address;
  }
}
