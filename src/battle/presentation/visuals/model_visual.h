#pragma once

#include <memory>
#include <utility>

#include "battle/presentation/visuals/visual_animators.h"
#include "battle/presentation/visuals/visual_contracts.h"
#include "battle/presentation/visuals/visual_model.h"
#include "battle/simulation/core/event_bus.h"
#include "engine/core/cancellation.h"

namespace battle {

/// Tints all that is drawn of a model: for as long as a feedback wants it, and for a moment when it is hit. It sits on
/// the model, so that a flash ends in time also on one that has left the battle.
class ModelTint final : public engine::Component {
public:
    /// Add: the colour is laid over the model's own, black being none of it; Multiply: white is none.
    enum class Mode { Add, Multiply };
    static ModelTint& AddTo(VisualModel& model, Mode mode);

    void SetColor(engine::Color color);
    /// False while an earlier one lasts.
    bool Flash(engine::Color color);

    void OnUpdate() override;

private:
    void Show(engine::Color color) const;
    void ShowFlash(int step);

    engine::Ref<VisualModel> model_;
    Mode mode_ = Mode::Add;
    engine::Color color_, flashColor_;
    bool isFlashing_ = false;
    double flashStart_ = 0;
    int flashStep_ = 0;
};

/// What the model part of an entity's visual does, whatever the entity is.
class ModelHold {
public:
    explicit ModelHold(engine::Ref<VisualModel> model) : model_(std::move(model)) {}

    engine::Vec3 Position() const;
    engine::Quat BodyRotation() const;
    /// Below a node of the model, at its place.
    static void AttachTo(engine::Node& child, engine::Node& parent, bool turn);
    /// Everything but the model itself goes to another parent.
    void DetachAll(engine::Node* parent) const;
    void SetLayer(int32_t layer) const;

    VisualModel* operator->() const { return model_.Get(); }
    VisualModel& operator*() const { return *model_; }
    explicit operator bool() const { return static_cast<bool>(model_); }
    const engine::Ref<VisualModel>& Get() const { return model_; }
    engine::Node& Root() const { return model_->Owner(); }

private:
    engine::Ref<VisualModel> model_;
};

/// The base of all visuals that have a model.
template <class Contract>
class ModelVisual : public Contract, public std::enable_shared_from_this<ModelVisual<Contract>> {
public:
    explicit ModelVisual(engine::Ref<VisualModel> model) : model_(std::move(model)) {}

    int16_t Id() const override { return entityId_; }
    engine::Vec3 VisualPosition() const override { return model_.Position(); }
    engine::Quat CurrentRotation() const override { return model_.BodyRotation(); }
    void SetRenderLayer(int32_t layer) override { model_.SetLayer(layer); }
    void SetColorOverlay(engine::Color) override {}
    void Attach(engine::Node& child) override {
        if (model_) ModelHold::AttachTo(child, model_.Root(), true);
    }
    void Detach(engine::Node* parent) override { model_.DetachAll(parent); }
    void Release() override {
        isReleased_ = true;
        life_.Cancel();
        VisualModels::Release(model_.Get());
    }
    bool IsReleased() const { return isReleased_; }

protected:
    /// Calls a method with the events of an entity, until the visual is released. A bus has no way to leave it.
    template <class E, class Visual>
    void Listen(IEventSub& bus, int16_t entityId, void (Visual::*method)(const E&)) {
        bus.Subscribe<E>(entityId, [visual = this->weak_from_this(), method](const E& event) {
            const auto self = std::static_pointer_cast<Visual>(visual.lock());
            if (self && !self->IsReleased()) ((*self).*method)(event);
        });
    }

    ModelHold model_;
    int16_t entityId_ = -1;
    /// Ends what the visual waits for.
    engine::CancellationSource life_;

private:
    bool isReleased_ = false;
};

}  // namespace battle
