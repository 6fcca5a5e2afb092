#pragma once

#include "server/handlers/store/catalogue.h"
#include "server/records/store.pb.h"

namespace server {

records::StoreProgress GetStoreProgress(RouteContext& context);

// Whether somebody who is that far is offered the product: some come and go with the stages of the campaign, and a
// contextual deal waits for its occasion.
bool IsOffered(const StoreCatalogue::ProductEntry& product, const records::StoreProgress& progress);
// Whether it comes at one moment and not again when it is gone.
bool HasOccasion(const StoreCatalogue::ProductEntry& product);

}  // namespace server
