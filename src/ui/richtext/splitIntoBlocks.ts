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
  const blocks: RichTextNode[][] = [];
  let inlineNodes: RichTextNode[] = [];
  const finishBlock = () => {
    if (inlineNodes.length) blocks.push(inlineNodes);
    inlineNodes = [];
  };

  for (const node of content) {
    const lastNode = inlineNodes.at(-1);
    const endsLine = isTextNode(lastNode) && LINE_END.test(lastNode.content);
    if (isBlockNode(node) && (!lastNode || endsLine)) {
      if (endsLine) inlineNodes.splice(-1, 1, ...removeFromText(lastNode, LINE_END));
      finishBlock();
      blocks.push([node]);
    } else if (!inlineNodes.length && blocks.length && isTextNode(node)) {
      inlineNodes.push(...removeFromText(node, /^\n/));
    } else inlineNodes.push(node);
  }
  finishBlock();
  return blocks;
}
