/** The player of a help video, a page that is made to stand in others. */
export const videoAddress = (id: string, { startsItself = false } = {}) =>
  `https://www.youtube.com/embed/${encodeURIComponent(id)}?playsinline=1${startsItself ? '&autoplay=1' : ''}`;
