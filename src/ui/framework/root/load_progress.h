#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace ui {

// A named piece of the work at the game's start.
class ILoadProgress {
public:
    virtual ~ILoadProgress() = default;
    virtual std::string LoadName() const = 0;
    // From 0 to 1.
    virtual float LoadProgress() const = 0;
};

template <int Progress>
class FixedLoadProgress final : public ILoadProgress {
public:
    explicit FixedLoadProgress(std::string loadName) : name_(std::move(loadName)) {}
    std::string LoadName() const override { return name_; }
    float LoadProgress() const override { return Progress; }

private:
    std::string name_;
};
using ZeroLoadProgress = FixedLoadProgress<0>;
using CompletedLoadProgress = FixedLoadProgress<1>;

// Several pieces as one; all weigh the same.
class LoadProgressMap final : public ILoadProgress {
public:
    // Throws when two have the same name.
    explicit LoadProgressMap(const std::vector<std::shared_ptr<ILoadProgress>>& loads = {});

    // Takes the place of one with the same name.
    void AddLoadProgress(std::shared_ptr<ILoadProgress> load);
    std::string LoadName() const override { return "LoadProgressMap"; }
    float LoadProgress() const override;

private:
    std::map<std::string, std::shared_ptr<ILoadProgress>> loadings_;
};

}  // namespace ui
