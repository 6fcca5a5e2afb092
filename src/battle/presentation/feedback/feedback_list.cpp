#include "battle/presentation/feedback/feedback_list.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/assets/assets.h"

namespace battle {
namespace {

using Json = nlohmann::ordered_json;
using List = std::vector<FeedbackController::FeedBack>;

void Add(List& list, const Json& entries, bool autoLoad) {
    for (const auto& [key, file] : entries.items()) list.push_back({autoLoad, key, file.get<std::string>()});
}

std::string Suggested(const Json& words, const std::string& key) {
    for (const auto& [word, file] : words.items()) {
        if (key.find(word) != std::string::npos) return file.get<std::string>();
    }
    return {};
}

}  // namespace

List FeedbackList::For(const std::vector<std::string>& keys) {
    const auto file = engine::Assets::Current().Get<engine::DataFile>("feedbacks");
    const Json data = Json::parse(file->text, nullptr, true, true);
    List list;
    Add(list, data.at("always"), true);
    Add(list, data.at("keys"), false);
    for (const std::string& key : keys) {
        const bool known = std::any_of(list.begin(), list.end(), [&](const auto& one) { return one.Key == key; });
        if (known) continue;
        if (std::string suggested = Suggested(data.at("words"), key); !suggested.empty())
            list.push_back({false, key, std::move(suggested)});
    }
    return list;
}

}  // namespace battle
