#pragma once

#include "protocol/routes.h"

// clang-format off
HC_PUSH(AuthorizeChatRooms, "metagame.chatHandler.authorizeChatRooms", DataChatRooms)
HC_REQUEST(ChatAuthorizeUser, "metagame.chatHandler.authorizeUser", AuthorizeChatArgs, DataChatRooms)
HC_PUSH(UnauthorizeChatRooms, "metagame.chatHandler.unauthorizeChatRooms", DataChatRooms)
