/*
 * Instantiates the configuration template for the reminder settings here.
 */
#include "metagame/progression/events/metagame_notification_config.h"

#include "metagame/framework/config/configuration.h"

template struct metagame::Configuration<metagame::MetagameNotificationConfig>;
