/*
 * Turns the server's summon messages into the game's own structs, converting heroes, rewards and
 * currencies, and lists the heroes that count as received.
 */
#include "metagame/heroes/summon/summon_result.h"

#include "metagame/economy/rewards/rewards_output.h"
#include "protocol/data_summon.pb.h"

namespace metagame {

SummonedHeroInfo::SummonedHeroInfo(const protos::DataSummonedHeroInfo& message)
    : Hero(std::make_shared<metagame::Hero>(message.hero())),
      IsRetired(message.isretired()),
      RetiredRewards(ToRewards(message.retiredrewards())) {}

SummonResult::SummonResult(const protos::DataSummonResult& message)
    : SummonedHeroInfos(message.datasummonedheroinfos().begin(), message.datasummonedheroinfos().end()),
      PocketCurrencies(ToCurrencies(message.pockets())),
      ProfileTavernTokens(message.profiletaverntokens()),
      TavernTokenRewards(ToRewards(message.taverntokenrewards())) {}

HeroList SummonResult::GetReceivedHeroes() const {
    HeroList heroes;
    for (const SummonedHeroInfo& info : SummonedHeroInfos) {
        // The constructor above doesn't fill IsMailed from the message, so it is false unless set
        // afterwards. Of three heroes with one mailed, two are listed.
        if (!info.IsMailed) heroes.push_back(info.Hero);
    }
    return heroes;
}

}  // namespace metagame
