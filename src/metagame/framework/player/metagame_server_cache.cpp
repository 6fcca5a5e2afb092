/*
 * Keeps its own copy of the server list from the log-in and, beside it, a list of pointers into
 * that copy, sorted by server number. Because both lead to the same messages, a new name or badge
 * written to the logged-in account also shows through the sorted list. That account is found by
 * comparing player ids with the player cache's public id. Observers are told after a change is
 * complete.
 */
#include "metagame/framework/player/metagame_server_cache.h"

#include <algorithm>

#include "metagame/framework/metagame_provider.h"
#include "metagame/framework/player/metagame_player_cache.h"
#include "protocol/authenticate_payload.pb.h"

namespace metagame {

MetagameServerCache::MetagameServerCache(MetagameProvider& provider)
    : MetagameCache(provider), dataServer_(std::make_unique<protos::DataServer>()) {}
// Defined here because the header only declares DataServer, and std::unique_ptr needs the full
// type to delete it.
MetagameServerCache::~MetagameServerCache() = default;

void MetagameServerCache::OnLogin(const LoginData& login) {
    UpdateCache(login.Payload.dataserver());
}

void MetagameServerCache::UpdateCache(const protos::DataServer& dataServer) {
    *dataServer_ = dataServer;
    // The pointers belong to the former contents of the message, so they are collected anew after
    // each assignment.
    servers_.clear();
    for (const protos::Server& server : dataServer_->servers()) servers_.push_back(&server);
    std::ranges::stable_sort(servers_, {}, &protos::Server::server);
    NotifyObservers();
}

std::int32_t MetagameServerCache::CurrentServer() const {
    return dataServer_->currentserver();
}

bool MetagameServerCache::HasPlayerInCurrentServer() const {
    return std::ranges::find(servers_, CurrentServer(), &protos::Server::server) != servers_.end();
}

protos::Server* MetagameServerCache::Logged() {
    const std::string id = Provider().PlayerCache().PublicId();
    for (protos::Server& server : *dataServer_->mutable_servers()) {
        if (server.playerid() == id) return &server;
    }
    return nullptr;
}

const protos::Server* MetagameServerCache::LoggedServer() const {
    return const_cast<MetagameServerCache*>(this)->Logged();
}

void MetagameServerCache::UpdateCurrentName(const std::string& name) {
    protos::Server* server = Logged();
    if (!server) return;
    server->mutable_club()->set_name(name);
    NotifyObservers();
}

void MetagameServerCache::UpdateCurrentClubBadgeMask(std::uint64_t mask) {
    protos::Server* server = Logged();
    if (!server) return;
    server->mutable_club()->set_badgeid(mask);
    NotifyObservers();
}

}  // namespace metagame
