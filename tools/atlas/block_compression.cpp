/*
 * Turns each 4 x 4 block into two 64-bit words, one searched for alpha and one for colour, and
 * writes out their bytes. The colour search passes one Best from way to way: a way builds its
 * candidate from colours that were already rounded to their stored bits, adds up the error over
 * the pixels, and replaces the result only if it comes nearer. The error so far thus also serves
 * as the limit at which later candidates are dropped, and an error of 0 ends the search. Ways
 * other than the halves are marked by channel sums that leave their range, so bit positions and
 * sign bits depend on each other.
 */
#include "block_compression.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <limits>
#include <utility>

// A block holds 4 x 4 pixels in 16 bytes: alpha, then colour. Pixels count down the columns. Of the ways in which a
// block can describe its colours, the one that comes nearest is taken:
//   halves   each half has a colour, from which its pixels are lighter or darker
//   pairs    two free colours, with shades of one of them or of both: for outlines between two areas
//   plane    a gradient across the block

namespace {

struct Rgb {
    int r = 0, g = 0, b = 0;
    // Clamps each channel by itself: {250, 100, 0} + 8 is {255, 108, 8}. Darker shades are added
    // as negative numbers.
    Rgb operator+(int shade) const {
        return {std::clamp(r + shade, 0, 255), std::clamp(g + shade, 0, 255), std::clamp(b + shade, 0, 255)};
    }
};

using Pixels = std::array<Rgb, 16>;

// The nearest candidate so far, with its finished bits. The error starts at the largest int, so
// the first real offer is taken.
struct Best {
    int error = std::numeric_limits<int>::max();
    std::uint64_t bits = 0;
    void Offer(int itsError, std::uint64_t itsBits) {
        // Of equal offers the earlier one stays, so the order in which candidates are tried
        // settles ties.
        if (itsError >= error) return;
        error = itsError;
        bits = itsBits;
    }
};

// How different two colours look.
int Distance(const Rgb& a, const Rgb& b) {
    // Squares with weights, without a root. The largest result is 10 * 255 * 255 = 650250, so a
    // sum over 16 pixels stays well within an int.
    const int r = a.r - b.r, g = a.g - b.g, blue = a.b - b.b;
    return 3 * r * r + 6 * g * g + blue * blue;
}

// Doesn't mask: a value too wide for its field runs into the one above, and a negative one would
// set all the higher bits. Callers have to cut signed values down first.
std::uint64_t Field(int value, int lowestBit) {
    return static_cast<std::uint64_t>(value) << lowestBit;
}

// Two bits for each pixel: the higher ones stand apart from the lower ones.
std::uint64_t Choice(int pixel, int index) {
    // At pixel 5, index 1 sets bit 5, index 2 sets bit 21, and index 3 sets both.
    return Field(index >> 1, 16 + pixel) | Field(index & 1, pixel);
}

// Every pixel takes the nearest of four colours.
int Paint(const Pixels& pixels, const std::array<Rgb, 4>& colors, std::uint64_t& choices) {
    int error = 0;
    // Cleared here, so a caller can use one variable for many candidates, but has to offer its
    // choices before painting the next one.
    choices = 0;
    for (int i = 0; i < 16; ++i) {
        int best = std::numeric_limits<int>::max(), index = 0;
        for (int c = 0; c < 4; ++c) {
            const int distance = Distance(pixels[static_cast<std::size_t>(i)], colors[static_cast<std::size_t>(c)]);
            if (distance >= best) continue;
            best = distance;
            index = c;
        }
        error += best;
        choices |= Choice(i, index);
    }
    return error;
}

// Repeats the four bits, as a decoder does: 10 (1010) becomes 170 (10101010), and 15 becomes 255.
int Expand4(int value) {
    return value * 17;
}
// The highest bits are repeated in the gap at the bottom, so 31 gives 255 and not 248, and 16
// gives 132. The next two do the same for their widths.
int Expand5(int value) {
    return value << 3 | value >> 2;
}
int Expand6(int value) {
    return value << 2 | value >> 4;
}
int Expand7(int value) {
    return value << 1 | value >> 6;
}
// Rounds to the nearest level: 128 with most = 15 is 7.53, so 8, which Expand4 turns into 136. The
// clamp is needed for the plane, whose corners lie outside the block and can pass either end of
// the range.
int Quantise(float value, int most) {
    return std::clamp(static_cast<int>(std::lround(value * static_cast<float>(most) / 255)), 0, most);
}

// Halves

constexpr int Shades[8][2] = {{2, 8}, {5, 17}, {9, 29}, {13, 42}, {18, 60}, {24, 80}, {33, 106}, {47, 183}};

// The members keep their numbers within the whole block, so that Choice can place their bits
// directly and the choices of two halves can be joined with |.
struct Half {
    std::array<int, 8> members{};
    float mean[3]{};
};

Half HalfOf(const Pixels& pixels, bool flip, int which) {
    Half half;
    int count = 0;
    for (int i = 0; i < 16; ++i) {
        // i / 4 is the column and i % 4 the row, so the halves lie side by side without flip and
        // one above the other with it. Pixel 6, in column 1 and row 2, is in half 0 without flip
        // and in half 1 with it.
        if ((flip ? i % 4 : i / 4) / 2 != which) continue;
        half.members[static_cast<std::size_t>(count++)] = i;
        const Rgb& pixel = pixels[static_cast<std::size_t>(i)];
        half.mean[0] += static_cast<float>(pixel.r) / 8;
        half.mean[1] += static_cast<float>(pixel.g) / 8;
        half.mean[2] += static_cast<float>(pixel.b) / 8;
    }
    return half;
}

struct Shading {
    int error = std::numeric_limits<int>::max();
    int table = 0;
    std::uint64_t choices = 0;
};

Shading ShadeHalf(const Pixels& pixels, const Half& half, const Rgb& base) {
    Shading best;
    for (int table = 0; table < 8; ++table) {
        // The order fixes the meaning of the index: its higher bit says darker, its lower bit says
        // the larger of the two shades.
        const std::array<Rgb, 4> colors{base + Shades[table][0], base + Shades[table][1], base + -Shades[table][0],
                                        base + -Shades[table][1]};
        Shading now{0, table, 0};
        for (const int i : half.members) {
            int least = std::numeric_limits<int>::max(), index = 0;
            for (int c = 0; c < 4; ++c) {
                const int distance = Distance(pixels[static_cast<std::size_t>(i)], colors[static_cast<std::size_t>(c)]);
                if (distance >= least) continue;
                least = distance;
                index = c;
            }
            now.error += least;
            now.choices |= Choice(i, index);
            // A table that can't win any more is left early. Its choices then lack some pixels,
            // but the test after the loop turns it down.
            if (now.error >= best.error) break;
        }
        if (now.error < best.error) best = now;
    }
    return best;
}

void TryHalves(const Pixels& pixels, Best& best) {
    for (const bool flip : {false, true}) {
        const std::array<Half, 2> halves{HalfOf(pixels, flip, 0), HalfOf(pixels, flip, 1)};
        // Coarse colours that are free, and finer ones that have to be alike.
        int coarse[2][3], fine[2][3];
        bool alike = true;
        for (int c = 0; c < 3; ++c) {
            for (int h = 0; h < 2; ++h) {
                coarse[h][c] = Quantise(halves[static_cast<std::size_t>(h)].mean[c], 15);
                fine[h][c] = Quantise(halves[static_cast<std::size_t>(h)].mean[c], 31);
            }
            // The finer form stores the second colour as a signed step of three bits from the
            // first, hence -4 to 3. One channel outside that is enough to require the coarse form.
            const int step = fine[1][c] - fine[0][c];
            alike = alike && step >= -4 && step <= 3;
        }
        const auto offer = [&](const std::array<Rgb, 2>& bases, std::uint64_t head) {
            const Shading one = ShadeHalf(pixels, halves[0], bases[0]);
            // The limit is for the whole block, so a first half that reaches it alone makes the
            // second one needless.
            if (one.error >= best.error) return;
            const Shading two = ShadeHalf(pixels, halves[1], bases[1]);
            best.Offer(one.error + two.error, head | Field(one.table, 37) | Field(two.table, 34) |
                                                  Field(flip ? 1 : 0, 32) | one.choices | two.choices);
        };
        if (alike) {
            // Bit 33 says that the second colour is a step. First colour plus step is fine[1],
            // which is within 0 to 31, so this block can't be taken for one of the other ways,
            // whose sign is a sum outside that range.
            std::uint64_t head = Field(1, 33);
            for (int c = 0; c < 3; ++c) {
                // & 7 keeps three bits of a negative step: -3 is stored as 5. Red starts at bit
                // 59, green at 51 and blue at 43, each with its step right below.
                head |= Field(fine[0][c], 59 - 8 * c) | Field((fine[1][c] - fine[0][c]) & 7, 56 - 8 * c);
            }
            offer({Rgb{Expand5(fine[0][0]), Expand5(fine[0][1]), Expand5(fine[0][2])},
                   Rgb{Expand5(fine[1][0]), Expand5(fine[1][1]), Expand5(fine[1][2])}},
                  head);
        } else {
            // Bit 33 stays clear, so the decoder reads two separate colours of four bits a
            // channel, with levels 17 apart.
            std::uint64_t head = 0;
            for (int c = 0; c < 3; ++c) head |= Field(coarse[0][c], 60 - 8 * c) | Field(coarse[1][c], 56 - 8 * c);
            offer({Rgb{Expand4(coarse[0][0]), Expand4(coarse[0][1]), Expand4(coarse[0][2])},
                   Rgb{Expand4(coarse[1][0]), Expand4(coarse[1][1]), Expand4(coarse[1][2])}},
                  head);
        }
    }
}

// Pairs

constexpr int Spreads[8] = {3, 6, 11, 16, 23, 32, 41, 64};

// The middles of the two groups of colours that the block has.
std::array<std::array<float, 3>, 2> Groups(const Pixels& pixels) {
    // Starting below 0 lets a block of a single colour have a pair as well: pixels 0 and 1.
    int from = 0, to = 0, widest = -1;
    for (int i = 0; i < 16; ++i) {
        for (int j = i + 1; j < 16; ++j) {
            const int distance = Distance(pixels[static_cast<std::size_t>(i)], pixels[static_cast<std::size_t>(j)]);
            if (distance <= widest) continue;
            widest = distance;
            from = i;
            to = j;
        }
    }
    // The two pixels furthest apart are the first middles. Three rounds then assign each pixel to
    // the nearer middle and move the middles to the means.
    std::array<Rgb, 2> middles{pixels[static_cast<std::size_t>(from)], pixels[static_cast<std::size_t>(to)]};
    std::array<std::array<float, 3>, 2> means{};
    for (int round = 0; round < 3; ++round) {
        std::array<std::array<float, 4>, 2> sums{};
        for (const Rgb& pixel : pixels) {
            auto& sum = sums[Distance(pixel, middles[0]) <= Distance(pixel, middles[1]) ? 0 : 1];
            sum[0] += static_cast<float>(pixel.r);
            sum[1] += static_cast<float>(pixel.g);
            sum[2] += static_cast<float>(pixel.b);
            sum[3] += 1;
        }
        for (std::size_t group = 0; group < 2; ++group) {
            // An empty group keeps its middle, and nothing is divided by 0. In a block of one
            // colour all ties go to the first group, so the second mean stays at 0, which is
            // black.
            if (sums[group][3] == 0) continue;
            for (std::size_t c = 0; c < 3; ++c) means[group][c] = sums[group][c] / sums[group][3];
            // The middles lose their fractions for Distance, while the means that are returned
            // keep them for Quantise.
            middles[group] = {static_cast<int>(means[group][0]), static_cast<int>(means[group][1]),
                              static_cast<int>(means[group][2])};
        }
    }
    return means;
}

void TryPairs(const Pixels& pixels, Best& best) {
    const auto means = Groups(pixels);
    int raw[2][3];
    Rgb colors[2];
    for (std::size_t group = 0; group < 2; ++group) {
        for (std::size_t c = 0; c < 3; ++c) raw[group][c] = Quantise(means[group][c], 15);
        // Expanded from the four stored bits and not taken from the means, so the error measured
        // is that of the decoded block.
        colors[group] = {Expand4(raw[group][0]), Expand4(raw[group][1]), Expand4(raw[group][2])};
    }
    std::uint64_t choices = 0;
    for (int spread = 0; spread < 8; ++spread) {
        const int d = Spreads[spread];
        // One colour, and another with a lighter and a darker shade.
        for (const int first : {0, 1}) {
            const int* const one = raw[first];
            const int* const two = raw[1 - first];
            const Rgb& shaded = colors[1 - first];
            const int error = Paint(pixels, {colors[first], shaded + d, shaded, shaded + -d}, choices);
            if (error >= best.error) continue;
            // A red that leaves its range is the sign of this way.
            const int high = one[0] >> 2, low = one[0] & 3;
            // Bits 59 to 63 are read as red and 56 to 58 as its signed step. Bit 58 makes the sum
            // high + low - 4, which is below 0 if high + low < 4; otherwise bits 61 to 63 make it
            // 28 + high + low, which is above 31. Red 9 has high 2 and low 1, so bit 58 gives 2 -
            // 3 = -1.
            const std::uint64_t sign = high + low < 4 ? Field(1, 58) : Field(7, 61);
            best.Offer(error, sign | Field(high, 59) | Field(low, 56) | Field(one[1], 52) | Field(one[2], 48) |
                                  Field(two[0], 44) | Field(two[1], 40) | Field(two[2], 36) | Field(spread >> 1, 34) |
                                  Field(1, 33) | Field(spread & 1, 32) | choices);
        }
        // Both with a lighter and a darker shade. The order of the two is the lowest bit of the spread.
        const int value[2] = {raw[0][0] << 8 | raw[0][1] << 4 | raw[0][2], raw[1][0] << 8 | raw[1][1] << 4 | raw[1][2]};
        const bool larger = (spread & 1) != 0;
        // Equal colours read as an odd spread whichever comes first, so an even one can't be
        // stored for them.
        if (value[0] == value[1] && !larger) continue;
        // The larger colour goes first for an odd spread, the smaller for an even one. With values
        // 0x123 and 0x456, spread 5 starts with the second group and spread 4 with the first,
        // while the stored spread bits are the same.
        const int first = (value[0] >= value[1]) == larger ? 0 : 1;
        const int* const one = raw[first];
        const int* const two = raw[1 - first];
        const int error = Paint(
            pixels, {colors[first] + d, colors[first] + -d, colors[1 - first] + d, colors[1 - first] + -d}, choices);
        if (error >= best.error) continue;
        // Here the sign is a green that leaves its range, and a red that doesn't.
        const int step = one[1] >> 1;
        // The upper three bits of green lie where the step of red is read. Red 1 and green 12 give
        // step 6, which means -2, and 1 - 2 is below 0; bit 63 adds 16 to red, and 17 - 2 is in
        // range. The sum can't pass 31, as red is at most 15 and the step at most 3.
        const bool below = step >= 4 && one[0] + step - 8 < 0;
        const int high = (one[1] & 1) << 1 | one[2] >> 3, low = (one[2] & 7) >> 1;
        // The same sums as for red in the other way, eight bits lower: the bits of green and blue
        // that fall on the green sum decide which filler drives it out of range.
        const std::uint64_t sign = high + low < 4 ? Field(1, 50) : Field(7, 53);
        best.Offer(error, Field(below ? 1 : 0, 63) | sign | Field(one[0], 59) | Field(step, 56) |
                              Field(one[1] & 1, 52) | Field(one[2] >> 3, 51) | Field(one[2] & 7, 47) |
                              Field(two[0], 43) | Field(two[1], 39) | Field(two[2], 35) | Field(spread >> 2, 34) |
                              Field(1, 33) | Field(spread >> 1 & 1, 32) | choices);
    }
}

// Plane

// The value at the first pixel, and those one step after the last one across and down.
std::array<float, 3> FitPlane(const std::array<float, 16>& values) {
    float sum = 0, across = 0, down = 0;
    for (int i = 0; i < 16; ++i) {
        const float value = values[static_cast<std::size_t>(i)];
        sum += value;
        across += value * (static_cast<float>(i / 4) - 1.5f);
        down += value * (static_cast<float>(i % 4) - 1.5f);
    }
    // Least squares: the offsets from the centre run from -1.5 to 1.5, and their squares add up to
    // 20 over 16 pixels. Columns of 0, 10, 20 and 30 give across = 200 / 20 = 10, a start of 15 -
    // 15 = 0 and a corner of 40.
    across /= 20;
    down /= 20;
    const float start = sum / 16 - 1.5f * (across + down);
    return {start, start + 4 * across, start + 4 * down};
}

void TryPlane(const Pixels& pixels, Best& best) {
    // The first index is the corner (start, across, down), the second the channel.
    int raw[3][3], value[3][3];
    for (int c = 0; c < 3; ++c) {
        std::array<float, 16> values{};
        for (std::size_t i = 0; i < 16; ++i) {
            values[i] = static_cast<float>(c == 0 ? pixels[i].r : c == 1 ? pixels[i].g : pixels[i].b);
        }
        const auto corners = FitPlane(values);
        for (int corner = 0; corner < 3; ++corner) {
            raw[corner][c] = Quantise(corners[static_cast<std::size_t>(corner)], c == 1 ? 127 : 63);
            value[corner][c] = c == 1 ? Expand7(raw[corner][c]) : Expand6(raw[corner][c]);
        }
    }
    int error = 0;
    for (int i = 0; i < 16 && error < best.error; ++i) {
        int color[3];
        for (int c = 0; c < 3; ++c) {
            const int sum =
                i / 4 * (value[1][c] - value[0][c]) + i % 4 * (value[2][c] - value[0][c]) + 4 * value[0][c] + 2;
            // The corners are four steps apart, so the sum counts quarters, and its + 2 rounds.
            // From 0 to 40 across, column 1 gives 42 >> 2 = 10.
            color[c] = std::clamp(sum >> 2, 0, 255);
        }
        error += Distance(pixels[static_cast<std::size_t>(i)], {color[0], color[1], color[2]});
    }
    if (error >= best.error) return;
    const int* const o = raw[0];
    // Signed steps of three bits: where red and green would leave their range, a free bit brings them back.
    const auto leaves = [](int start, int step) { return (step >= 4 ? step - 8 : step) + start < 0; };
    // The start colour lies across the fields that are read as channels and steps: the step of red
    // is made of the lowest two bits of red and the highest of green, that of green likewise of
    // green and blue.
    const int redStep = (o[0] & 3) << 1 | o[1] >> 6, greenStep = (o[1] & 3) << 1 | o[2] >> 5;
    const int high = o[2] >> 3 & 3, low = (o[2] & 7) >> 1;
    // Blue is the sign here. A decoder tests red and green before it, so both have to stay in
    // range, which bits 63 and 55 see to.
    const std::uint64_t sign = high + low < 4 ? Field(1, 42) : Field(7, 45);
    best.Offer(error, Field(leaves(o[0] >> 2, redStep) ? 1 : 0, 63) | Field(o[0], 57) | Field(o[1] >> 6, 56) |
                          Field(leaves((o[1] & 63) >> 2, greenStep) ? 1 : 0, 55) | Field(o[1] & 63, 49) |
                          Field(o[2] >> 5, 48) | sign | Field(high, 43) | Field(o[2] & 7, 39) |
                          Field(raw[1][0] >> 1, 34) | Field(1, 33) | Field(raw[1][0] & 1, 32) | Field(raw[1][1], 25) |
                          Field(raw[1][2], 19) | Field(raw[2][0], 13) | Field(raw[2][1], 6) | Field(raw[2][2], 0));
}

// Alpha

constexpr int Steps[16][8] = {
    {-3, -6, -9, -15, 2, 5, 8, 14}, {-3, -7, -10, -13, 2, 6, 9, 12}, {-2, -5, -8, -13, 1, 4, 7, 12},
    {-2, -4, -6, -13, 1, 3, 5, 12}, {-3, -6, -8, -12, 2, 5, 7, 11},  {-3, -7, -9, -11, 2, 6, 8, 10},
    {-4, -7, -8, -11, 3, 6, 7, 10}, {-3, -5, -8, -11, 2, 4, 7, 10},  {-2, -6, -8, -10, 1, 5, 7, 9},
    {-2, -5, -8, -10, 1, 4, 7, 9},  {-2, -4, -8, -10, 1, 3, 7, 9},   {-2, -5, -7, -10, 1, 4, 6, 9},
    {-3, -4, -7, -10, 2, 3, 6, 9},  {-1, -2, -3, -10, 0, 1, 2, 9},   {-4, -6, -8, -9, 3, 5, 7, 8},
    {-3, -5, -7, -9, 2, 4, 6, 8}};

std::uint64_t CompressAlpha(const std::array<int, 16>& alphas) {
    const auto [least, most] = std::minmax_element(alphas.begin(), alphas.end());
    // Index 4 of table 13 is a step of 0, and the constant is that index sixteen times, so a
    // single alpha comes out exact. The search below can then count on a range of at least 1.
    if (*least == *most) return Field(*least, 56) | Field(1, 52) | Field(13, 48) | 0x924924924924u;
    Best best;
    for (int table = 0; table < 16; ++table) {
        const int* const steps = Steps[table];
        const int width = steps[7] - steps[3];
        // Rounded up, so that the steps span the whole range: 255 with width 29 gives 9, and
        // factors 8 to 10 are tried. The factor has four bits, hence the limit of 15.
        const int fitting = (*most - *least + width - 1) / width;
        for (int factor = std::max(1, fitting - 1); factor <= std::min(15, fitting + 1); ++factor) {
            // The ends of the range are met: they are what most pixels of an edge have.
            for (const int base : {*least - steps[3] * factor, *most - steps[7] * factor}) {
                // The base has eight bits. Alphas of 254 and 255 with table 0 and factor 1 would
                // need 254 + 15 = 269 to meet the lower end, so only the other base is tried.
                if (base < 0 || base > 255) continue;
                int error = 0;
                std::uint64_t choices = 0;
                for (const int alpha : alphas) {
                    int nearest = std::numeric_limits<int>::max(), index = 0;
                    for (int i = 0; i < 8; ++i) {
                        const int off = std::abs(std::clamp(base + steps[i] * factor, 0, 255) - alpha);
                        if (off >= nearest) continue;
                        nearest = off;
                        index = i;
                    }
                    error += nearest * nearest;
                    // The first pixel ends up in the highest three bits, unlike in Choice, which
                    // counts up from bit 0.
                    choices = choices << 3 | static_cast<std::uint64_t>(index);
                    if (error >= best.error) break;
                }
                best.Offer(error, Field(base, 56) | Field(factor, 52) | Field(table, 48) | choices);
            }
        }
    }
    return best.bits;
}

std::uint64_t CompressColor(const Pixels& pixels) {
    Best best;
    // Has to fill Best for any block, which it does, as every sum of errors is below the starting
    // limit.
    TryHalves(pixels, best);
    // The plane takes one pass and the pairs up to 24 paintings, so an exact gradient saves those.
    if (best.error > 0) TryPlane(pixels, best);
    if (best.error > 0) TryPairs(pixels, best);
    return best.bits;
}

}  // namespace

// Blocks follow each other from left to right, then row by row. The pixels have to hold width *
// height * 4 bytes; a width or height of 0 gives an empty result.
std::vector<std::uint8_t> CompressBlocks(const std::vector<std::uint8_t>& pixels, int width, int height) {
    std::vector<std::uint8_t> blocks;
    blocks.reserve(pixels.size() / 4);
    for (int y = 0; y < height; y += 4) {
        for (int x = 0; x < width; x += 4) {
            Pixels colors;
            std::array<int, 16> alphas{};
            for (int i = 0; i < 16; ++i) {
                // i % 4 goes down and i / 4 across. In an image 8 wide, pixel 5 of the block at x
                // = 4, y = 0 is in row 1, column 5, at byte (8 + 5) * 4 = 52.
                const std::uint8_t* const pixel =
                    &pixels[(static_cast<std::size_t>(y + i % 4) * static_cast<std::size_t>(width) +
                             static_cast<std::size_t>(x + i / 4)) *
                            4];
                colors[static_cast<std::size_t>(i)] = {pixel[0], pixel[1], pixel[2]};
                alphas[static_cast<std::size_t>(i)] = pixel[3];
            }
            // Alpha has to come first. Shifting from the highest byte down gives the same order on
            // every machine.
            for (const std::uint64_t half : {CompressAlpha(alphas), CompressColor(colors)}) {
                for (int shift = 56; shift >= 0; shift -= 8) {
                    blocks.push_back(static_cast<std::uint8_t>(half >> shift));
                }
            }
        }
    }
    return blocks;
}
