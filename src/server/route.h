#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

// Nearly every handler needs these messages.
#include "protocol/authenticate_payload.pb.h"
#include "protocol/base.pb.h"
#include "protocol/routes.h"
#include "server/route_context.h"

namespace server {

enum class Access {
    Player,   // only for those who are logged in
    Anybody,  // also before the log-in
};

// How requests of one route are answered, free of their types.
struct Handler {
    std::function<std::shared_ptr<google::protobuf::Message>()> NewArgument;
    std::function<std::shared_ptr<google::protobuf::Message>()> NewAnswer;
    std::function<std::shared_ptr<google::protobuf::Message>(RouteContext&, const google::protobuf::Message&)> Run;
    server::Access Access;
};

// Null for a route that is not served.
const Handler* FindHandler(std::string_view route);
// Throws when the route has one already.
void AddHandler(std::string_view route, Handler handler);

// Serves a route. Defining one of these anywhere below handlers/ is all it takes:
//
//     const Serve<routes::ChangeClubBadge> changeClubBadge([](RouteContext& context, const auto& args) {
//         context.Player().set_clubbadgemask(args.clubbadgemask());
//     });
//
// A function that returns nothing gives the empty answer.
template <protocol::RequestRoute Route>
class Serve {
public:
    template <class Function>
    explicit Serve(Function function, Access access = Access::Player) {
        using google::protobuf::Message;
        Handler handler;
        handler.Access = access;
        handler.NewArgument = [] { return std::make_shared<typename Route::Args>(); };
        handler.NewAnswer = [] { return std::make_shared<typename Route::Answer>(); };
        handler.Run = [function](RouteContext& context, const Message& message) -> std::shared_ptr<Message> {
            const auto& args = static_cast<const typename Route::Args&>(message);
            if constexpr (std::is_void_v<std::invoke_result_t<Function, RouteContext&, const typename Route::Args&>>) {
                function(context, args);
                return std::make_shared<typename Route::Answer>();
            } else {
                return std::make_shared<typename Route::Answer>(function(context, args));
            }
        };
        AddHandler(Route::Route, std::move(handler));
    }
};

// What the server does for a player on some occasion, defined anywhere below handlers/. The steps of an occasion must
// not depend on each other's order.
template <class Occasion>
class StepOn {
public:
    using Step = std::function<void(RouteContext&)>;
    explicit StepOn(Step step) { Steps().push_back(std::move(step)); }
    static void RunAll(RouteContext& context) {
        for (const Step& step : Steps()) step(context);
    }

private:
    static std::vector<Step>& Steps() {
        static std::vector<Step> steps;
        return steps;
    }
};

// Brings the player's state up to date whenever they log in, before the client gets it: what has expired goes, what is
// due comes.
//
//     const AtLogin refreshBounties([](RouteContext& context) { ... });
using AtLogin = StepOn<struct Login>;

// The player is gone from all devices.
using AtLogout = StepOn<struct Logout>;

// Time goes on while they play: what is over by now ends before a request of theirs is served. Runs before each, so it
// has to be quick.
using BeforeRequest = StepOn<struct Request>;

// Tells players with a push what has come due while they play. Runs after each of their requests, and now and then for
// those who ask for nothing, so it has to be quick.
//
//     const WhilePlaying tellOfNewDeals([](RouteContext& context) { ... });
using WhilePlaying = StepOn<struct Playing>;

}  // namespace server
