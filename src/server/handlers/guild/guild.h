#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "metagame/social/guild/metagame_guild_config.h"
#include "protocol/get_applications.pb.h"
#include "protocol/get_guild.pb.h"
#include "server/route_context.h"

namespace server {

// A guild, while a request changes it. It is a document of its own, which keeps what the answers tell; names and badges
// of its members are looked up when it is described.
class Guild {
public:
    // Refuses the request when there is none of that id.
    Guild(RouteContext& context, const std::string& id);
    // The logged-in player's; refuses the request when they have none.
    static Guild OfPlayer(RouteContext& context);
    // Nothing for players without a guild.
    static std::optional<Guild> Find(RouteContext& context, const std::string& playerId);
    static Guild Create(RouteContext& context);

    protos::DataGuild& Data() { return *guild_->mutable_dataguild(); }
    const protos::DataGuild& Data() const { return guild_->dataguild(); }
    const google::protobuf::RepeatedPtrField<protos::DataGuildMember>& Members() const {
        return guild_->dataguildmembers();
    }
    // Any further message that is kept for the guild.
    template <class T>
    T& Own() const {
        return document_->Get<T>();
    }

    // Null for players who are no members.
    protos::DataGuildMember* FindMember(const std::string& playerId);
    // The logged-in player's entry; refuses the request when they are no member, or may not lead the guild.
    protos::DataGuildMember& GetActor();
    protos::DataGuildMember& GetLeader();

    const metagame::MetagameGuildConfig& Rules() const;
    std::int32_t Level() const { return Rules().GetLevel(Data().exp()); }
    bool IsFull() const { return Members().size() >= Rules().GetMaxMembers(Level()); }

    void AddMember(const std::string& playerId, std::string_view role);
    void RemoveMember(const std::string& playerId);
    // The same, and keeps the player from coming back at once.
    void Expel(const std::string& playerId);
    // All members are without a guild then.
    void Disband();

    google::protobuf::RepeatedPtrField<protos::DataGuildApplication>& Applications() {
        return *applications_->mutable_dataguildapplications();
    }
    void RemoveApplication(const std::string& playerId);

    // With the members as they are now.
    protos::DataGuild DescribeGuild() const;
    google::protobuf::RepeatedPtrField<protos::DataGuildMember> DescribeMembers() const;

    // Calls for each member but the logged-in player, whose game knows already.
    void ForOthers(const std::function<void(const protos::DataGuildMember& member)>& call) const;
    void TellOthers() const;
    // Also the logged-in player, for what their game can't work out itself.
    void TellAll() const;
    void TellLeadersOfApplications() const;

private:
    RouteContext* context_;
    std::string id_;
    Document* document_;
    protos::GetGuildResponse* guild_;
    protos::GetApplicationsResponse* applications_;
};

}  // namespace server
