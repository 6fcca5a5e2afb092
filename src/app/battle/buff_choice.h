#pragma once

#include <functional>
#include <vector>

#include "battle/simulation/data/buff_data.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/picture.h"

namespace app {

// A gift for the team that the player can take.
class BuffCard final : public engine::Widget {
public:
    engine::Ref<engine::Picture> ground, icon, tier, target;
    engine::Ref<engine::Label> value, description;
    engine::ViewEvent<> OnChosen;

    void Show(const battle::BuffData& buff);
    void OnTap() { OnChosen.Raise(); }
};

// One of three: shown while the battle waits.
class BuffChoice final : public engine::Widget {
public:
    using Chosen = std::function<void(const battle::BuffData&)>;

    engine::Ref<engine::Node> title;
    std::vector<engine::Ref<BuffCard>> buffCards;

    // Offers without an index are none.
    void Show(std::vector<battle::BuffData> offers, Chosen chosen);
    void Hide();
    void OnCreated() override;

private:
    void Choose(std::size_t card);

    std::vector<battle::BuffData> offers_;
    Chosen chosen_;
};

}  // namespace app
