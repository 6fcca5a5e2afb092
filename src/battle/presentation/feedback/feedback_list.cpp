/*
 * Lists the feedbacks for a battle: those under "always", marked to load by themselves, then the
 * requested keys, each with the file that describes it.
 */
#include "battle/presentation/feedback/feedback_list.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/assets/assets.h"

namespace battle {

std::vector<FeedbackController::FeedBack> FeedbackList::For(const std::vector<std::string>& keys) {
    const engine::Assets& assets = engine::Assets::Current();
    const auto file = engine::Assets::Current().Get<engine::DataFile>("feedbacks");
    const auto data = nlohmann::ordered_json::parse(file->text, nullptr, true, true);
    std::vector<FeedbackController::FeedBack> list;
    for (const auto& [key, name] : data.at("always").items()) list.push_back({true, key, name.get<std::string>()});
    for (const std::string& key : keys) {
        // Skips repeated keys, since LoadFeedback throws on a key loaded twice.
        if (std::ranges::find(list, key, &FeedbackController::FeedBack::Key) != list.end()) continue;
        const std::string other = data.at("formerly").value(key, data.at("unknown").get<std::string>());
        // A file named like the key wins; otherwise "formerly" gives the name, and failing that
        // "unknown".
        const bool isThere = assets.Find(engine::AssetType<FeedbackDesign>::folder, key);
        list.push_back({false, key, isThere ? key : other});
    }
    return list;
}

}  // namespace battle
