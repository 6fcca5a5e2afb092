#pragma once

namespace app {

// Has the first few hundred megabytes of the heap come in large pages, where the system has them. A start touches
// that much for the first time, textures above all, and in small pages this takes half of its time.
// A thread touches the first of them in advance: clearing one takes up to 3 ms, which no frame should have to wait for.
void PrepareHeap();

}  // namespace app
