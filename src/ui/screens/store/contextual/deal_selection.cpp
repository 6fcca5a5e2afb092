/*
 * Writes the player's choices in a deal as text and reads them back. Reading checks the price
 * first, because the price decides which slots there are, and then the choices against those
 * slots. A bad price gives up everything, while bad choices keep the price and fall back to its
 * default slots.
 */
#include "ui/screens/store/contextual/deal_selection.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>

namespace ui {

namespace {

// Takes a number and the sign behind it from the text's beginning.
std::int32_t TakeNumber(std::string_view& text) {
    // Stays Open when from_chars finds no number, as that leaves its target untouched.
    std::int32_t number = DealSelection::Open;
    const char* end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
    // The last number has no sign behind it, so the step is held to the text's end.
    text.remove_prefix(std::min(static_cast<std::size_t>(end - text.data()) + 1, text.size()));
    return number;
}

}  // namespace

DealSelection DealSelection::Default(const metagame::ContextualDealMetadata& deal, std::int32_t price) {
    DealSelection selection{{}, price};
    for (const auto& slot : deal.GetSlots(static_cast<std::size_t>(price)))
        selection.Slots.push_back(slot.size() > 1 ? Open : 0);
    return selection;
}

DealSelection DealSelection::Parse(std::string_view text, const metagame::ContextualDealMetadata& deal) {
    const std::size_t bar = text.find('|');
    std::string_view priceText = bar == std::string_view::npos ? "0" : text.substr(bar + 1);
    DealSelection read{{}, TakeNumber(priceText)};
    // A deal without flex prices still has price 0, hence at least 1.
    if (read.Price < 0 || read.Price >= std::max<std::ptrdiff_t>(1, std::ssize(deal.FlexPrice))) return Default(deal);

    for (text = text.substr(0, bar); !text.empty();) read.Slots.push_back(TakeNumber(text));
    // Lists of different length are unequal too, so a missing or extra choice also fails.
    const bool fits = std::ranges::equal(
        read.Slots, deal.GetSlots(static_cast<std::size_t>(read.Price)),
        [](std::int32_t choice, const auto& options) { return choice >= Open && choice < std::ssize(options); });
    return fits ? read : Default(deal, read.Price);
}

std::string DealSelection::ToText() const {
    return fmt::format("{}|{}", fmt::join(Slots, ";"), Price);
}

int DealSelection::FirstOpenSlot() const {
    const auto open = std::ranges::find(Slots, Open);
    return open == Slots.end() ? -1 : static_cast<int>(open - Slots.begin());
}

}  // namespace ui
