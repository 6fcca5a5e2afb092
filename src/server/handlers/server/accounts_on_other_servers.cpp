#include "protocol/authentication/authenticate.pb.h"
#include "protocol/authentication/create_account.pb.h"
#include "protocol/routes/server.h"
#include "server/accounts.h"
#include "server/records/account.pb.h"
#include "server/route.h"

namespace server {
namespace {

// The client logs in to the account with this; until then the connection stays with the present one.
protos::CreateAccountResponse KeyTo(RouteContext& context, const std::string& playerId) {
    protos::CreateAccountResponse answer;
    answer.set_code("200");
    answer.set_id(playerId);
    answer.set_security_token(IssueToken(context, playerId));
    answer.set_time(context.NowMilliseconds());
    *answer.mutable_payload() = context.Account(playerId).Get<protos::AuthenticatePayload>();
    return answer;
}

}  // namespace

// Asked again, because the first answer got lost, it gives the key to the account that was made then.
const Serve<routes::CreateAdditionalAccount> createAdditionalAccount([](RouteContext& context,
                                                                        const protos::CreateAccountArgs& args) {
    Require(args.server() >= 1 && args.server() <= CurrentServer(context), "There is no such server");
    for (const std::string& id : AccountsOfPerson(context)) {
        const auto& player = context.Account(id).Get<protos::AuthenticatePayload>().dataplayer();
        if (player.servernumber() == args.server()) return KeyTo(context, id);
    }
    return KeyTo(context, CreateAccount(context, args.server(), context.Own<records::Credentials>().main_id()));
});

const Serve<routes::SwitchAccount> switchAccount([](RouteContext& context, const protos::SwitchAccountArgs& args) {
    for (const std::string& id : AccountsOfPerson(context)) {
        if (id == args.playerid()) return KeyTo(context, id);
    }
    throw Refusal{"403", "The account belongs to somebody else"};
});

}  // namespace server
