#include "protocol/authentication/create_account.pb.h"
#include "protocol/routes/authentication.h"
#include "server/accounts.h"
#include "server/handlers/authentication/same_rules.h"
#include "server/route.h"

namespace server {

// The player id that the device sends is no proof of anything, so a new account always gets an id of its own.
const Serve<routes::CreateAccount> createAccount(
    [](RouteContext& context, const protos::CreateAccountArgs& args) {
        RequireSameRules(args);
        context.LogInAs(CreateAccount(context, CurrentServer(context)));

        protos::CreateAccountResponse answer;
        answer.set_code("200");
        answer.set_id(context.PlayerId());
        answer.set_security_token(IssueToken(context, context.PlayerId()));
        *answer.mutable_payload() = StateAtLogin(context);
        answer.set_time(context.NowMilliseconds());
        return answer;
    },
    Access::Anybody);

}  // namespace server
