#pragma once

#include "services/support/helpdesk.h"

namespace services::BaseMetadataProvider {

// What every ticket tells about the player, the app and the device, as they are now; then what else the provider knows.
TicketFields GetMetadata(const TicketFields& ofProvider);

}  // namespace services::BaseMetadataProvider
