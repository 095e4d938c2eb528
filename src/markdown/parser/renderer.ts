import type { Node } from '@/markdown/parser/node';
import { escapeXml } from '@/markdown/parser/text';

/** The output buffer that the text renderers share. */
export class Renderer {
  buffer = '';
  lastOut = '\n';

  protected reset() {
    this.buffer = '';
    this.lastOut = '\n';
  }

  lit(text: string) {
    this.buffer += text;
    this.lastOut = text;
  }

  cr() {
    if (this.lastOut !== '\n') this.lit('\n');
  }

  esc(text: string, preserveEntities = false): string {
    return escapeXml(text, preserveEntities);
  }
}

export type Attribute = [name: string, value: string];

/** The attribute that tells where in the text the node stands. */
export function sourceAttributes(node: Node, name: string, wanted?: boolean): Attribute[] {
  if (!wanted || !node.sourcepos) return [];
  const [[startLine, startColumn], [endLine, endColumn]] = node.sourcepos;
  return [[name, `${startLine}:${startColumn}-${endLine}:${endColumn}`]];
}

export function writeTag(name: string, attributes: Attribute[], selfClosing = false): string {
  const written = attributes.map(([attribute, value]) => ` ${attribute}="${value}"`).join('');
  return `<${name}${written}${selfClosing ? ' /' : ''}>`;
}
