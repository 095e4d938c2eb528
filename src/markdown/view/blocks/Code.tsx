import { TextPreview } from '@/ui/screens/TextPreview';

/** A whole code block of a message, which looks like a text file. */
export const Code = TextPreview;
