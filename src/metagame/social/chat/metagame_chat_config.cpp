/*
 * Instantiates the configuration template for the chat's config.
 */
#include "metagame/social/chat/metagame_chat_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameChatConfig>;
