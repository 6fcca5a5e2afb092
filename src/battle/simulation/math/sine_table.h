#pragma once

#include <cstdint>
#include <vector>

namespace battle {

/// The sine of a quarter circle in SineTable::Last steps, as raw fixed-point values.
class SineTable {
public:
    static constexpr int Last = 205886;

    /// Made on first use, from whole numbers alone: the same bits on every machine, whatever its mathematics library.
    static const SineTable& Get();

    int64_t operator[](int index) const { return index == Last ? int64_t{1} << 32 : entries_[index]; }

private:
    SineTable();

    std::vector<uint32_t> entries_;
};

}  // namespace battle
