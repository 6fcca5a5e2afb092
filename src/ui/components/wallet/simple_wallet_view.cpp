/*
 * Keeps one wallet entry per currency in currencyInfoMap_, keyed by category and type. AddCurrency
 * makes and sets up an entry, UpdateCurrency finds it again by the same key to change its amount,
 * and ClearCurrencies empties the map so that the same items can be added anew. The number type is
 * remembered, so entries made before and after SetNumberType agree.
 */
#include "ui/components/wallet/simple_wallet_view.h"

#include "engine/views/element.h"
#include "engine/views/views.h"
#include "metagame/economy/items/iitem.h"
#include "ui/components/amounts/currency_info.h"
#include "ui/framework/tips/tip_register.h"

namespace ui {

std::string SimpleWalletView::GetCurrencyName(const metagame::IItem& item) {
    // Category "a" and type "soft" give "a.soft", so equal types of two categories stay apart.
    return std::string(item.Category()) + "." + item.Type();
}

CurrencyInfo* SimpleWalletView::AddCurrency(const metagame::IItem& item, TipRegister& tipRegister) {
    // operator[] puts in an empty Ref for a new key; an empty one means that the entry has still
    // to be made.
    Ref<CurrencyInfo>& entry = currencyInfoMap_[GetCurrencyName(item)];
    if (entry) return nullptr;
    entry = Views::Current().Create("SimpleWalletEntry", Owner()).Get<CurrencyInfo>();
    entry->Owner().SetName(item.Type());
    entry->Setup(item, tipRegister, TipPosition::Bottom);
    entry->SetNumberType(numberType_);
    return entry.Get();
}

void SimpleWalletView::UpdateCurrency(const metagame::IItem& item) {
    const auto entry = currencyInfoMap_.find(GetCurrencyName(item));
    if (entry != currencyInfoMap_.end()) entry->second->UpdateAmount(item.Amount());
}

void SimpleWalletView::ClearCurrencies() {
    for (const auto& [name, entry] : currencyInfoMap_) {
        entry->SetVisible(false);
        entry->Owner().Destroy();
    }
    currencyInfoMap_.clear();
}

void SimpleWalletView::SetNumberType(foundation::NumberType numberType) {
    numberType_ = numberType;
    for (const auto& [name, entry] : currencyInfoMap_) entry->SetNumberType(numberType);
}

ELEMENT(SimpleWalletView, PreloadedView, SetNumberType)

}  // namespace ui
