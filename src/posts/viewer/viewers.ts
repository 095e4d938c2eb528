// Both viewers come with one fetch: what they share would otherwise be loaded at every start.
export { Gallery } from '@/posts/viewer/gallery/Gallery';
export { ImagePreview } from '@/posts/viewer/preview/ImagePreview';
