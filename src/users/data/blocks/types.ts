export const BlockType = {Social: 'social', Matchmaking: 'matchmaking'} as const;
export type BlockType = (typeof BlockType)[keyof typeof BlockType];

export type BlockedEntityType = 'user' | 'organizer';

export interface BlockRecord {
  blocked: {
    id: string;
    type: BlockedEntityType;
    name?: string;
    avatar?: string;
    verified?: boolean;
  };
  type: BlockType;
}

/** A block in the network format. `blocked` is missing if the blocked account was deleted. */
export type BlockResponse = Omit<BlockRecord, 'blocked'> & {
  blocked?: BlockRecord['blocked'] | null;
};

export type BlocksSummary = Partial<Record<BlockType, {results?: BlockResponse[] | null}>>;

/** A user or organizer (`entityId`), and the user who might have blocked them (`userId`). */
export interface BlockTarget {
  userId: string;
  entityId: string;
  entityType: BlockedEntityType;
}

export interface BlockChange extends BlockTarget {
  blockType: BlockType;
}

export interface BlockList {
  userId: string;
  blockType: BlockType;
}

export interface BlocksPage {
  userId: string;
  type: BlockType;
  limit?: number;
  offset?: number;
}

export interface BlockStatusQuery {
  userId: string;
  entities: {users?: string[]; organizers?: string[]};
}
