/*
 * Turns chosen buffs from a battle's recorded inputs into BuffInfo, and BuffInfo to and from
 * protocol messages. Each conversion keeps the order and the number of entries.
 */
#include "metagame/progression/match/buff_info.h"

#include "protocol/data_buff_info.pb.h"

namespace metagame {

std::vector<BuffInfo> BuffInfo::FromBuffInputs(
    const std::vector<std::pair<std::int32_t, std::optional<std::string>>>& inputs) {
    std::vector<BuffInfo> buffs;
    // A missing target becomes an empty key: index 3 without a target gives {3, ""}. From then on
    // the two can't be told apart.
    for (const auto& [index, targetKey] : inputs) buffs.push_back({index, targetKey.value_or("")});
    return buffs;
}

google::protobuf::RepeatedPtrField<protos::DataBuffInfo> ToProtos(const std::vector<BuffInfo>& buffs) {
    google::protobuf::RepeatedPtrField<protos::DataBuffInfo> messages;
    for (const BuffInfo& buff : buffs) {
        // The list owns the message that Add returns, so it is filled in place.
        protos::DataBuffInfo& message = *messages.Add();
        message.set_index(buff.Index);
        message.set_targetkey(buff.TargetKey);
    }
    return messages;
}

std::vector<BuffInfo> ToModels(const google::protobuf::RepeatedPtrField<protos::DataBuffInfo>& buffs) {
    std::vector<BuffInfo> models;
    for (const protos::DataBuffInfo& buff : buffs) models.push_back({buff.index(), buff.targetkey()});
    return models;
}

}  // namespace metagame
