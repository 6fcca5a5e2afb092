#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "base/record.h"

namespace google::protobuf {
template <typename Element>
class RepeatedPtrField;
}
namespace protos {
class DataBuffInfo;
}

namespace metagame {

// A buff that the player has chosen in a battle.
struct BuffInfo {
    static std::vector<BuffInfo> FromBuffInputs(
        const std::vector<std::pair<std::int32_t, std::optional<std::string>>>& inputs);

    std::int32_t Index = 0;  // among all that could be offered
    std::string TargetKey;
    bool operator==(const BuffInfo&) const = default;
    FIELDS(Index, TargetKey)
};

google::protobuf::RepeatedPtrField<protos::DataBuffInfo> ToProtos(const std::vector<BuffInfo>& buffs);
std::vector<BuffInfo> ToModels(const google::protobuf::RepeatedPtrField<protos::DataBuffInfo>& buffs);

}  // namespace metagame
