/*
 * Logs a player in with their id and security token and answers with their state and the server's
 * time.
 */
#include "protocol/authentication/authenticate.pb.h"
#include "protocol/routes/authentication.h"
#include "server/accounts.h"
#include "server/handlers/authentication/same_rules.h"
#include "server/route.h"

namespace server {

const Serve<routes::Authenticate> authenticate(
    [](RouteContext& context, const protos::AuthenticateArgs& args) {
        RequireSameRules(args);
        // HasAccount comes first, so Account is asked only for ids that exist. Both failures give
        // the same refusal, which doesn't tell which ids exist.
        if (!context.HasAccount(args.id()) || !TokenOpens(context.Account(args.id()), args.security_token())) {
            throw Refusal{"401", "Wrong player id or security token"};
        }
        // StateAtLogin gets only the context, so this has to come first.
        context.LogInAs(args.id());

        protos::AuthenticateResponse answer;
        answer.set_code("200");
        *answer.mutable_payload() = StateAtLogin(context);
        answer.set_time(context.NowMilliseconds());
        return answer;
    },
    Access::Anybody);

}  // namespace server
