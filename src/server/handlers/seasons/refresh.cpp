#include "protocol/data_season.pb.h"
#include "server/route.h"

namespace server {

// No season is running yet.
const Serve<routes::SeasonsRefresh> refreshSeasons([](RouteContext&, const protos::DefaultArgs&) {
    protos::RefreshSeasonsResponse answer;
    answer.mutable_dataseasons();
    return answer;
});

}  // namespace server
