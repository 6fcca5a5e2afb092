/*
 * Builds a hero's skills from its data and hands the calls of each tick on to them in the order of
 * that data. Until Awake has run there are no skills, and the updates do nothing.
 */
#include "battle/components/skills/skill_component.h"

#include <algorithm>

#include "battle/components/skills/skill.h"
#include "battle/simulation/core/state_hash.h"
#include "battle/simulation/match/skill_data.h"

namespace battle {

SkillComponent::SkillComponent(HeroComponent& owner, GameSimulation& simulation)
    : owner_(owner), simulation_(simulation) {}

SkillComponent::~SkillComponent() = default;

void SkillComponent::Awake() {
    for (const SkillData& data : owner_.HeroData().HeroSkills) {
        skills_.push_back(std::make_unique<Skill>(data, owner_, simulation_));
        // Listeners keep a reference to the skill, so it lives on the heap, where it stays put
        // when the vector grows.
        skills_.back()->Subscribe();
    }
}

void SkillComponent::PreGameUpdate(int /*tick*/, int tickReal) {
    for (const auto& skill : skills_) skill->PreGameUpdate(tickReal);
}

void SkillComponent::PostGameUpdate(int /*tick*/, int /*tickReal*/) {
    for (const auto& skill : skills_) skill->PostGameUpdate();
}

void SkillComponent::ForceUltimateSkill(const SkillCastData& cast) {
    const auto ultimate = std::ranges::find_if(skills_, [](const auto& skill) { return skill->IsUltimate(); });
    if (ultimate != skills_.end()) (*ultimate)->ForceCast(cast);
}

void SkillComponent::Check(const HeroData& hero, HeroComponent& standIn, GameSimulation& simulation) {
    // Each skill is thrown away at once and Subscribe isn't called on it; what counts is whether
    // its constructor throws.
    for (const SkillData& data : hero.HeroSkills) Skill(data, standIn, simulation);
}

void SkillComponent::HashState(StateHash& hash) const {
    for (const auto& skill : skills_) skill->HashState(hash);
}

}  // namespace battle
