import {isTextNode, type RichTextNode, type TextNode} from './parser';

const BLOCKS = new Set(['heading', 'horizontalLine', 'list']);

export const isBlockNode = (node: RichTextNode | undefined) => !!node && BLOCKS.has(node.type);

const LINE_END = /\n *$/;

const removeFromText = (node: TextNode, pattern: RegExp): TextNode[] => {
  const content = node.content.replace(pattern, '');
  return content ? [{...node, content}] : [];
};

/**
 * Splits a paragraph, so that each heading, list item or divider at the start of a line becomes a
 * block of its own. On phones, these blocks would have no margins if they were nested in text.
 */
export function splitIntoBlocks(content: readonly RichTextNode[]): RichTextNode[][] {
  let inlineNodes: RichTextNode[] = [];
  const blocks = [inlineNodes];

  for (const node of content) {
    const lastNode = inlineNodes.at(-1);
    const endsLine = isTextNode(lastNode) && LINE_END.test(lastNode.content);
    const isFirstAfterBlock = !lastNode && blocks.length > 1;
    if (isBlockNode(node) && (!lastNode || endsLine)) {
      if (endsLine) inlineNodes.splice(-1, 1, ...removeFromText(lastNode, LINE_END));
      inlineNodes = [];
      blocks.push([node], inlineNodes);
    } else if (isFirstAfterBlock && isTextNode(node)) {
      inlineNodes.push(...removeFromText(node, /^\n/));
    } else inlineNodes.push(node);
  }
  return blocks.filter(block => block.length > 0);
}
