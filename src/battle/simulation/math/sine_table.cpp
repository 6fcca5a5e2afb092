#include "battle/simulation/math/sine_table.h"

#include <array>

namespace battle {

namespace {

__extension__ typedef __int128 Int128;

/// Numbers with 61 fraction bits.
constexpr int SeriesPlaces = 61;
constexpr int64_t HalfPi = 0x3243F6A8885A308D;

struct Point {
    int64_t Sine;
    int64_t Cosine;
};

/// x + x³/3! … or 1 + x²/2! …, with alternating signs, until the terms vanish.
int64_t Series(int64_t first, int firstPower, int64_t square) {
    int64_t sum = 0;
    int64_t term = first;
    for (int power = firstPower; term != 0; power += 2) {
        sum += term;
        const auto next =
            static_cast<int64_t>((static_cast<Int128>(term < 0 ? -term : term) * square) >> SeriesPlaces) /
            ((power + 1) * (power + 2));
        term = term < 0 ? next : -next;
    }
    return sum;
}

Point PointAt(int step) {
    const auto angle = static_cast<int64_t>(static_cast<Int128>(HalfPi) * step / SineTable::Last);
    const auto square = static_cast<int64_t>((static_cast<Int128>(angle) * angle) >> SeriesPlaces);
    return {Series(angle, 1, square), Series(int64_t{1} << SeriesPlaces, 0, square)};
}

}  // namespace

SineTable::SineTable() : entries_(Last) {
    // sin(a + b) = sin a · cos b + cos a · sin b, with `a` in coarse steps and `b` in the fine ones between them.
    constexpr int FineSteps = 512;
    std::array<Point, FineSteps> fine;
    for (int step = 0; step < FineSteps; ++step) fine[step] = PointAt(step);

    // The table's values are those of a double-precision sine cut to 32 fraction bits. A double has 53 bits, so what
    // lies less than half of its last bit below a whole value is that value.
    constexpr Int128 HalfLastBit = Int128{1} << (2 * SeriesPlaces - 54);
    for (int coarse = 0; coarse < Last; coarse += FineSteps) {
        const Point a = PointAt(coarse);
        for (int step = 0; step < FineSteps && coarse + step < Last; ++step) {
            const Point b = fine[step];
            const Int128 sine = static_cast<Int128>(a.Sine) * b.Cosine + static_cast<Int128>(a.Cosine) * b.Sine;
            entries_[coarse + step] = static_cast<uint32_t>((sine + HalfLastBit) >> (2 * SeriesPlaces - 32));
        }
    }
}

const SineTable& SineTable::Get() {
    static const SineTable table;
    return table;
}

}  // namespace battle
