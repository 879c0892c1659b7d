/*
 * Builds the ids, route parameters and locators that chat tests share, and sends a message by
 * filling the composer before it presses the button.
 */
import type {Page} from 'playwright-core';
import {roomIds} from '../sandbox/world/chatRooms';
import {getPlayerId, TEAMS} from '../sandbox/world/story';
import {press} from './pageActions';

export const [DEMO, JUN] = [getPlayerId('demo'), getPlayerId('Jun')];
export const TEAM = {channelId: roomIds.team(TEAMS.fiveAlive.id), channelType: 'TEAM'};
export const getUserChatParams = (channelId: string) => ({channelId, channelType: 'USER'});

export const getMessageField = (page: Page) => page.getByRole('textbox', {name: /^Message /});
export const getMessageRow = (page: Page, text: string) =>
  page.getByTestId('message').filter({hasText: text});
export const getChatRow = (page: Page, name: string) =>
  page.getByTestId('chat').filter({hasText: name});
export const getChatsTab = (page: Page) => page.getByRole('tab', {name: /Chats/});

export async function sendMessage(page: Page, text: string): Promise<void> {
  await getMessageField(page).fill(text);
  await press(page, 'Send');
}
