#include <set>
#include <string_view>

#include "protocol/configuration/get_configs.pb.h"
#include "protocol/routes/configuration.h"
#include "server/configurations.h"
#include "server/route.h"

namespace server {

// Sends what the client lacks or has in another version. Names that the server doesn't know stay as they are.
const Serve<routes::GetConfigs> getConfigs([](RouteContext& context, const protos::GetConfigsArgs& args) {
    protos::GetConfigsResponse answer;
    std::set<std::string_view> sent;
    for (const protos::ConfigSpec& held : args.configs()) {
        const Configurations::Packed* current = context.Configs().FindPacked(held.name());
        if (!current || current->Hash == held.hash() || !sent.insert(held.name()).second) continue;
        protos::Config& config = *answer.add_updated_configs();
        config.set_name(held.name());
        config.set_data(current->Data);
        config.set_hash(current->Hash);
    }
    return answer;
});

}  // namespace server
