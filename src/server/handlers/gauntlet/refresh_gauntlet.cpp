#include "protocol/refresh_gauntlet.pb.h"
#include "server/route.h"

namespace server {

// No run is open yet.
const Serve<routes::RefreshGauntlet> refreshGauntlet([](RouteContext&, const protos::DefaultArgs&) {});

}  // namespace server
