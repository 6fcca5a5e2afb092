#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/named_enum.h"
#include "battle/simulation/data/input_data.h"

namespace battle {

class GameSimulation;

NAMED_ENUM(GameInputType, int32_t, None, AttackUltimate, SkillUltimate, BuffSelection)

/// A player's action that counts for the result and is recorded for replays.
class GameInput {
public:
    GameInput(GameInputType type, int tick) : type_(type), tick_(tick) {}
    virtual ~GameInput() = default;

    int Tick() const { return tick_; }

    virtual void Run(GameSimulation& simulation) = 0;
    virtual InputData Serialize() const = 0;

protected:
    GameInputType Type() const { return type_; }

private:
    GameInputType type_;
    int tick_;
};

/// Fires a hero's ultimate: its skill and, when the energy bar is full, its attack.
class UltimateGameInput final : public GameInput {
public:
    /// AttackUltimate needs full energy; SkillUltimate casts the skill alone, without asking for energy.
    UltimateGameInput(GameInputType type, int tick, int16_t heroId) : GameInput(type, tick), heroId_(heroId) {}

    void Run(GameSimulation& simulation) override;
    InputData Serialize() const override;

private:
    int16_t heroId_;
};

class BuffSelectionGameInput final : public GameInput {
public:
    BuffSelectionGameInput(int tick, int buffIndex, std::string buffTargetKey)
        : GameInput(GameInputType::BuffSelection, tick),
          buffIndex_(buffIndex),
          buffTargetKey_(std::move(buffTargetKey)) {}

    void Run(GameSimulation& simulation) override;
    InputData Serialize() const override;

private:
    int buffIndex_;
    std::string buffTargetKey_;
};

/// The input of a record; a parameter that is no number counts as 0. Nothing for a record without a type; throws
/// std::invalid_argument for a type that doesn't exist.
std::unique_ptr<GameInput> CreateGameInput(const InputData& data);

}  // namespace battle
