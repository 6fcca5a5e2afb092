/*
 * Records when players come and go, and answers whether they are online and when they were last
 * seen. The stored time matters only for those who are offline.
 */
#include "server/handlers/player/presence.h"

#include "server/handlers/house/house_clubs.h"
#include "server/records/social.pb.h"
#include "server/route.h"

namespace server {

namespace {

void NoteTime(RouteContext& context) {
    context.Own<records::Presence>().set_last_online(context.Now());
}

}  // namespace

const AtLogin noteLogin(NoteTime);
const AtLogout noteLogout(NoteTime);

std::int64_t GetLastOnline(RouteContext& context, const std::string& playerId) {
    // Must come first, since the stored time of an online player is that of an earlier moment,
    // such as the log-in.
    if (context.IsOnline(playerId)) return context.Now();
    // They look in on the hour.
    if (IsHouseClub(playerId)) return context.Now() / 3600 * 3600;
    return context.Account(playerId).Read<records::Presence>().last_online();
}

protos::OnlineStatus GetOnlineStatus(RouteContext& context, const std::string& playerId) {
    return context.IsOnline(playerId) ? protos::OnlineStatus::online : protos::OnlineStatus::offline;
}

}  // namespace server
