#include "battle/simulation/match/match_json.h"

#include "base/json_fill.h"
#include "battle/simulation/data/input_data.h"
#include "battle/simulation/match/match.h"
#include "battle/simulation/math/math_json.h"

namespace battle {

namespace {

template <class R>
R Parse(std::string_view text) {
    R record;
    try {
        base::FillFromJson(record, text);
    } catch (const base::JsonError& error) {
        throw InvalidMatchError(error.what());
    }
    return record;
}

}  // namespace

std::string ToJson(const Match& match) {
    base::JsonWriter writer(base::JsonWriter::Absent::LeaveOut, base::JsonWriter::Enums::Numbers);
    writer.Write(match);
    return writer.TakeText();
}

Match ParseMatch(std::string_view json) {
    return Parse<Match>(json);
}

std::string ToJson(const InputData& input) {
    base::JsonWriter writer(base::JsonWriter::Absent::WriteNull, base::JsonWriter::Enums::Numbers);
    writer.Write(input);
    return writer.TakeText();
}

InputData ParseInput(std::string_view json) {
    return Parse<InputData>(json);
}

}  // namespace battle
