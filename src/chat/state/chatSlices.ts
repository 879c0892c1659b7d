import * as channelSlices from './channels/slice';
import * as channelTrackers from './channels/trackers';
import {socketConnection} from './connectionState';
import {counters} from './counters/slice';
import {historyRequests} from './history/slice';
import {displaySettings, themes} from './host/mounts';
import {friendsTracker, gamesConfigTracker, loginTracker} from './host/trackers';
import {channelInputs} from './inputs/slice';
import {cooldowns, localMessages, messageDraft} from './messages/outgoing';
import {sendMessageTracker} from './messages/sendMessageTracker';
import {channelMessageIds, messages} from './messages/slice';
import {messageReactions, pins} from './operations/slice';
import * as operations from './operations/trackers';
import {productMemberships, products} from './products/slice';
import {channelGroups} from './rooms/groups';
import {roomOpenings} from './rooms/roomOpenings';
import * as roomSlices from './rooms/slice';
import {joinTracker, metaTracker, updateSubscriptionTracker} from './rooms/trackers';
import {composing} from './typing/slice';
import {chatPresences, vCards, vCardsRequests} from './vCards/slice';

/** All reducers of the chat. `rootReducer` combines them with those of the other features. */
export const chatSlices = {
  socketConnection,

  activeChannels: channelSlices.activeChannels,
  channels: channelSlices.channels,
  conversationList: channelSlices.conversationList,
  counters,
  hubMemberships: channelSlices.hubMemberships,
  listedTeams: channelSlices.listedTeams,
  loaders: channelSlices.loaders,
  teams: channelSlices.teams,

  channelGroups,
  channelMemberIds: roomSlices.channelMemberIds,
  channelProductIds: roomSlices.channelProductIds,
  channelUserIds: roomSlices.channelUserIds,
  chatInvites: roomSlices.chatInvites,
  groupChatInfos: roomSlices.groupChatInfos,
  groupChatPresences: roomSlices.groupChatPresences,
  members: roomSlices.members,
  meta: roomSlices.meta,
  mutedUsers: roomSlices.mutedUsers,
  roles: roomSlices.roles,
  roomOpenings,
  subscriptions: roomSlices.subscriptions,

  chatPresences,
  vCards,
  vCardsRequests,

  productMemberships,
  productSubscriptions: roomSlices.productSubscriptions,
  products,
  userSubscriptions: roomSlices.userSubscriptions,

  channelInputs,
  channelMessageIds,
  composing,
  cooldowns,
  historyRequests,
  localMessages,
  messageDraft,
  messageReactions,
  messages,
  pins,

  archiveConversationRequests: channelTrackers.archiveConversationTracker.reducer,
  conversationListRequests: channelTrackers.conversationListTracker.reducer,
  deleteRequests: operations.deleteTracker.reducer,
  editRequests: operations.editTracker.reducer,
  getPinnedMessagesRequests: operations.getPinnedMessagesTracker.reducer,
  metaRequests: metaTracker.reducer,
  muteUserRequests: operations.muteUserTracker.reducer,
  pinRequests: operations.pinTracker.reducer,
  reactionToMessageRequests: operations.reactionTracker.reducer,
  readPinsRequests: operations.readPinsTracker.reducer,
  sendMessageRequests: sendMessageTracker.reducer,
  setConversationListRequests: channelTrackers.setConversationListTracker.reducer,
  subscribeRequests: joinTracker.reducer,
  unmuteUserRequests: operations.unmuteUserTracker.reducer,
  unpinRequests: operations.unpinTracker.reducer,
  updateSubscriptionRequests: updateSubscriptionTracker.reducer,

  configGamesRequests: gamesConfigTracker.reducer,
  displaySettings,
  friendsRequests: friendsTracker.reducer,
  themes,
  tryLoginRequest: loginTracker.reducer,
};
