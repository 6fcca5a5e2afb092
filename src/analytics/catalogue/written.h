#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "analytics/catalogue/models.h"

namespace analytics {

// How the values of events are written. An event's declaration names one of these for each argument; callers pass the
// plain value.

// A text as it is, or the name of an enumeration's member.
struct Text {
    std::string written;
    Text(std::string text) : written(std::move(text)) {}
    Text(std::string_view text) : written(text) {}
    Text(const char* text) : written(text) {}
};

// Digits alone: -12345
struct Number {
    std::string written;
    template <std::integral T>
    Number(T value) : written(std::to_string(value)) {}
};

// Thousands apart: 12,345
struct GroupedNumber {
    std::string written;
    GroupedNumber(std::int64_t value);
};

// Two digits after the point: 1.50
struct TwoDecimals {
    std::string written;
    TwoDecimals(float value);
};

struct Flag {
    std::string written;
    Flag(bool value) : written(value ? "True" : "False") {}
};

// Texts or whole numbers with a character between them.
template <char Separator>
struct ListWith {
    std::string written;
    ListWith(const std::vector<std::string>& texts) { Join(texts); }
    template <std::integral T>
    ListWith(const std::vector<T>& numbers) {
        std::vector<std::string> texts;
        for (const T number : numbers) texts.push_back(std::to_string(number));
        Join(texts);
    }

private:
    void Join(const std::vector<std::string>& texts) {
        for (std::size_t i = 0; i < texts.size(); ++i) written += (i ? std::string(1, Separator) : "") + texts[i];
    }
};
using CommaList = ListWith<','>;
using SemicolonList = ListWith<';'>;

template <class Info>
struct InfoList {
    std::string written;
    InfoList(const std::vector<Info>& infos) : written(ToParameters(infos)) {}
};
using RewardList = InfoList<AnalyticsRewardInfo>;
using CurrencyList = InfoList<AnalyticsCurrencyInfo>;
using DeckHeroList = InfoList<AnalyticsDeckHeroInfo>;

struct BracketedRewardList {
    std::string written;
    BracketedRewardList(const std::vector<AnalyticsRewardInfo>& infos) : written("[" + ToParameters(infos) + "]") {}
};

// Heroes of a battle as "key-level-tier"; absent ones as "null-0". Takes any list of pointers to heroes.
struct HeroList {
    std::string written;
    template <class Heroes>
    HeroList(const Heroes& heroes) {
        for (const auto& hero : heroes) {
            if (!written.empty()) written += ',';
            written +=
                hero ? hero->HeroKey() + "-" + std::to_string(hero->Level()) + "-" + std::to_string(hero->TierNum())
                     : "null-0";
        }
    }
};

}  // namespace analytics
