#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/node.h"

namespace engine {

class FrameLoop;

// The tree of nodes and its frames. It runs with the frame loop that is current when it is made.
class Scene {
public:
    Scene();
    ~Scene();
    Scene(const Scene&) = delete;
    Scene& operator=(const Scene&) = delete;

    Node& Root() { return *root_; }
    Node& AddNode(std::string name = {}) { return root_->AddChild(std::move(name)); }
    Node* FindByTag(std::string_view tag) { return root_->FindByTag(tag); }

private:
    friend class Node;
    friend class Component;

    // The components that want one of the frame's calls, parents first, then in the order in which they were added.
    class CallList {
    public:
        void Add(Component& component);
        void Remove(const Component& component);
        template <class Call>
        void Run(Call call);
        void SortLater() { sorted_ = false; }

    private:
        std::vector<Component*> components_;
        bool sorted_ = true;
        bool running_ = false;
        bool holes_ = false;
    };

    void Join(Component& component);
    void Leave(const Component& component);
    void SortLater();
    void RunStarts();
    void ClearScrap();
    void Bury();

    std::uint64_t nextSerial_ = 0;
    CallList starts_, fixedSteps_, updates_, lateUpdates_;
    std::vector<Node*> dying_;
    std::vector<Component*> removed_;
    std::unique_ptr<Node> root_;
    // Beside the tree: what has been discarded and waits for its end.
    std::unique_ptr<Node> scrap_;
    std::vector<Subscription> phases_;
};

}  // namespace engine
