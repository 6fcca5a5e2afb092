/*
 * Turns the server's player message into the game's own record, so that the rest of the code can
 * do without the message type. Fields are copied one by one, and a field added to the record has
 * to be added here too.
 */
#include "metagame/framework/player/player.h"

#include <stdexcept>

#include "protocol/data_player.pb.h"

namespace metagame {

Player Player::FromProto(const protos::DataPlayer& data) {
    Player player;
    player.Id = data.id();
    player.Username = data.username();
    player.Exp = data.exp();
    player.VIPExp = data.vipexp();
    player.CampaignStageId = data.campaignstageid();
    player.PendingChapter = data.pendingchapter();
    player.WorldTowerStageId = data.worldtowerstageid();
    player.ShooterStageId = data.shooterstageid();
    player.AutoRetire = data.autoretire();
    player.ClubBadgeMask = data.clubbadgemask();
    player.TavernTokens = data.taverntokens();
    player.ServerNumber = data.servernumber();
    player.OnboardingStep = data.onboardingstep();
    player.SummonCountByType.insert(data.summoncountbytype().begin(), data.summoncountbytype().end());
    player.TenSummonCountByType.insert(data.tensummoncountbytype().begin(), data.tensummoncountbytype().end());
    for (const auto& [mode, tries] : data.numberoftriespermatchtype()) {
        // A newer server may know more modes.
        try {
            // ToEnum() throws before the map is indexed, so an unknown mode leaves no entry
            // behind, and the loop goes on with the next one.
            player.NumberOfTriesPerMatchType[base::ToEnum<battle::MatchType>(mode)] = tries;
        } catch (const std::invalid_argument&) {
        }
    }
    return player;
}

}  // namespace metagame
