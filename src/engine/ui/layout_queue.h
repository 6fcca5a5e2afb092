#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/ref.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// Remembers which parts of the interface have to be laid out again, and does it once a frame.
class LayoutQueue {
public:
    // The node, or whoever else the change concerns: the outermost of the groups that it stands in.
    static void Mark(Node& node);
    // Lays out everything that waits.
    void Run();
    // Lays out what the node is part of at once, for those who need its size now.
    void RunNow(Node& node);

private:
    void Add(RectTransform& root);
    void Rebuild(RectTransform& root);
    void Measure(RectTransform& box, Axis axis);
    void Arrange(RectTransform& box, Axis axis, bool isRoot);

    std::vector<Ref<RectTransform>> waiting_, running_;
    std::uint32_t pass_ = 0;
    bool inPass_ = false;
};

}  // namespace engine
