#pragma once

#include "services/support/helpdesk.h"

namespace services {

// What every ticket tells about the player, the app and the device, as they are now.
TicketFields GetTicketMetadata();

}  // namespace services
